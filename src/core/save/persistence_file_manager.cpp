#include "core/save/persistence_file_manager.h"

#include "core/save/game_save_file.h"
#include "engine/app/device.h"
#include "engine/data/file.h"
#include "engine/data/file_queue.h"
#include "engine/data/gzip.h"

namespace fs = std::filesystem;

using engine::Files;
using engine::Log;

namespace core::PersistenceFileManager {

namespace {

/// Keeps a damaged file under a name that is still free: somebody may be able to mend it.
void SetAside(const fs::path& path)
{
    if (!fs::exists(path)) {
        return;
    }
    fs::path aside = path.string() + ".damaged";
    for (int i = 2; fs::exists(aside); ++i) {
        aside = path.string() + ".damaged" + std::to_string(i);
    }
    fs::rename(path, aside);
    Log::Warning("[Save] {} can't be read and is kept as {}", path.filename().string(),
                 aside.filename().string());
}

std::shared_ptr<GameSaveFile> ReadSave(const std::string& file)
{
    auto save = Read<GameSaveFile>(file);
    return save ? std::make_shared<GameSaveFile>(std::move(*save)) : nullptr;
}

} // namespace

fs::path GetFullPath(const std::string& file)
{
    return engine::DataFolder() / "GameSaves" / file;
}

bool Exists(const std::string& file)
{
    return fs::exists(GetFullPath(file));
}

std::optional<std::string> ReadText(const std::string& file)
{
    Files().Wait();
    auto text = engine::ReadFile(GetFullPath(file));
    return text && file.ends_with(".gzip") ? engine::Gunzip(*text) : text;
}

void WriteAllText(const std::string& file, std::string text, std::function<void()> written)
{
    Files().Write(GetFullPath(file), std::move(text), std::move(written));
}

void Delete(const std::string& file)
{
    Files().Delete(GetFullPath(file));
}

void Copy(const std::string& file, const std::string& destinationFile, bool overwrite)
{
    Files().Copy(GetFullPath(file), GetFullPath(destinationFile), overwrite);
}

std::shared_ptr<GameSaveFile> Load(const std::string& file)
{
    auto save = ReadSave(file);
    if (save) {
        return save;
    }
    const fs::path path = GetFullPath(file);
    save = ReadSave(engine::TemporaryPath(file));
    SetAside(path);
    if (save) {
        std::error_code error;
        fs::rename(engine::TemporaryPath(path), path, error);
        if (error) {
            Log::Error("[Save] Exception while reading from temp file. Path={}: {}", file, error.message());
        } else {
            Log::Info("Recovered game save from tmp file!");
        }
    }
    return save;
}

std::shared_ptr<GameSaveFile> GetDebugCloudSave()
{
    std::error_code missing;
    for (const auto& entry : fs::directory_iterator(GetFullPath(""), missing)) {
        const std::string name = entry.path().filename();
        if (name.find("CloudSave_") == name.npos) {
            continue;
        }
        Log::Info("Reading from debug cloud save: {}", name);
        auto model = Read<GameSaveModel>(name);
        if (!model) {
            return nullptr;
        }
        return std::make_shared<GameSaveFile>(
            GameSaveFile{GameSaveMetadata(engine::DeviceModel()), std::move(*model)});
    }
    return nullptr;
}

} // namespace core::PersistenceFileManager
