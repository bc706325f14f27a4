#pragma once

#include "core/save/persistence.h"
#include "engine/data/file.h"
#include "engine/data/file_queue.h"

#include <unistd.h>

#include <filesystem>
#include <string>

/// A data folder of its own, as a freshly installed game has it.
struct SaveFolder {
    std::filesystem::path before = engine::DataFolder();
    std::filesystem::path path = NextPath(); // preferences are kept by their path for as long as a run lasts
    std::filesystem::path save = path / "GameSaves" / "ActiveSave.json";

    SaveFolder()
    {
        engine::SetDataFolder(path);
        core::Persistence::Unload();
        core::Persistence::TakeKeptSave();
    }
    ~SaveFolder()
    {
        core::Persistence::Unload();
        core::Persistence::SetHelpers({});
        engine::Files().Wait();
        engine::SetDataFolder(before);
        std::filesystem::remove_all(path);
    }
    static std::filesystem::path NextPath()
    {
        static int count = 0;
        const std::string name = "cobaltline-save-" + std::to_string(getpid()) + "-";
        return std::filesystem::temp_directory_path() / (name + std::to_string(++count));
    }
};
