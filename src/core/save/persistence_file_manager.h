#pragma once

#include "engine/base/log.h"
#include "engine/data/json.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace core {
struct GameSaveFile;
}

/// Files in the folder of the saves, named relative to it. Writing, deleting and copying happen in the
/// background, in the order in which they are asked for; reading waits for them.
namespace core::PersistenceFileManager {

std::filesystem::path GetFullPath(const std::string& file);
bool Exists(const std::string& file);

/// The file's text, unpacked when its name ends in .gzip; nothing when there is no file. Throws when there is
/// one that can't be read.
std::optional<std::string> ReadText(const std::string& file);

void WriteAllText(const std::string& file, std::string text, std::function<void()> written = {});
void Delete(const std::string& file);
void Copy(const std::string& file, const std::string& destinationFile, bool overwrite);

/// Nothing when there is no such file; also, with a line in the log, when it can't be read.
template <class T>
std::optional<T> Read(const std::string& file)
{
    try {
        const auto text = ReadText(file);
        if (!text) {
            return std::nullopt;
        }
        T record{};
        std::string error;
        if (engine::FromJson(*text, record, &error)) {
            return record;
        }
        engine::Log::Error("[Save] {} can't be read: {}", file, error);
    } catch (const std::exception& error) {
        engine::Log::Error("[Save] {} can't be read: {}", file, error.what());
    }
    return std::nullopt;
}

template <class T>
void Write(const std::string& file, const T& content, std::function<void()> written = {})
{
    WriteAllText(file, engine::ToJson(content), std::move(written));
}

struct LoadedSave {
    /// None when there is no save, or none that can be used.
    std::shared_ptr<GameSaveFile> save;
    /// The name under which a save that can't be used was kept.
    std::optional<std::string> keptAs;
};

/// The save, or what an interrupted write left of it. A file that can't be parsed is set aside before anybody
/// may write in its place; one that can't even be read from the disk throws, since it may be whole. When
/// writing the save again would lose some of the file, as with a later version's, a copy of it is kept.
LoadedSave Load(const std::string& file);

/// Puts a file under a name that is still free, such as ActiveSave.json.old2, and returns that name; nothing,
/// with a line in the log, when that fails. Neither throws.
std::optional<std::string> SetAside(const std::string& file, const std::string& ending);
std::optional<std::string> KeepCopy(const std::string& file, const std::string& ending);

} // namespace core::PersistenceFileManager
