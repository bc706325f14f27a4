/*
 * Reads, parses and rescues save files. Load runs the whole path: ReadPatiently gets the text,
 * Parse makes a record of it, and when either gives nothing, Recover tries the temporary file of
 * an interrupted write. SetAside and KeepCopy differ only in the operation that they hand to Keep.
 * Writes, deletions and copies are queued, so ReadText and Keep first wait for the queue;
 * otherwise they could meet a file as it was before.
 */
#include "core/save/persistence_file_manager.h"

#include "core/save/game_save_file.h"
#include "engine/data/file.h"
#include "engine/data/file_queue.h"
#include "engine/data/gzip.h"
#include "foundation/version/application_version.h"

#include <chrono>
#include <system_error>
#include <thread>

namespace fs = std::filesystem;

using engine::Files;
using engine::Log;

namespace core::PersistenceFileManager {

namespace {

/// A file that can't be read may be readable a moment later.
std::optional<std::string> ReadPatiently(const std::string& file)
{
    constexpr int tries = 3;
    // Sleeps after the first and the second failure, 100 ms in all, and throws the third one on. A
    // missing file is no failure and gives nothing at once.
    for (int attempt = 1;; ++attempt) {
        try {
            return ReadText(file);
        } catch (const std::system_error& error) {
            if (attempt == tries) {
                throw;
            }
            Log::Warning("[Save] {} can't be read, another try follows: {}", file, error.what());
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
        }
    }
}

struct Parsed {
    std::shared_ptr<GameSaveFile> save;
    std::vector<std::string> problems;
};

Parsed Parse(const std::string& file, const std::string& text)
{
    Parsed parsed{std::make_shared<GameSaveFile>(), {}};
    std::string error;
    // There are two grades of trouble: text that can't be used gives an empty result, while
    // `problems` come along with a save that can.
    if (!engine::FromJson(text, *parsed.save, &error, &parsed.problems)) {
        Log::Error("[Save] {} can't be read: {}", file, error);
        return {};
    }
    for (const std::string& problem : parsed.problems) {
        Log::Warning("[Save] {}", problem);
    }
    return parsed;
}

/// What an interrupted write left, if it is whole.
std::shared_ptr<GameSaveFile> Recover(const std::string& file)
{
    const std::string temporary = engine::TemporaryPath(file);
    std::shared_ptr<GameSaveFile> save;
    try {
        if (const auto text = ReadText(temporary)) {
            save = Parse(temporary, *text).save;
        }
    } catch (const std::system_error& error) {
        Log::Error("[Save] {}", error.what());
    }
    // Renamed only after it was parsed, so that a broken remnant doesn't take the save's name.
    // When renaming fails, the recovered save is used all the same.
    if (save) {
        std::error_code error;
        fs::rename(GetFullPath(temporary), GetFullPath(file), error);
        if (error) {
            Log::Error("[Save] Exception while reading from temp file. Path={}: {}", file, error.message());
        } else {
            Log::Info("Recovered game save from tmp file!");
        }
    }
    return save;
}

std::optional<std::string> Keep(const std::string& file, const std::string& ending,
                                void (*put)(const fs::path&, const fs::path&, std::error_code&))
{
    Files().Wait();
    const fs::path path = engine::PathBeside(GetFullPath(file), ending);
    const std::string name = path.filename();
    std::error_code error;
    put(GetFullPath(file), path, error);
    if (error) {
        Log::Error("[Save] {} can't be kept as {}: {}", file, name, error.message());
        return std::nullopt;
    }
    Log::Warning("[Save] {} is kept as {}", file, name);
    return name;
}

} // namespace

fs::path GetFullPath(const std::string& file)
{
    // The name must be relative: joining an absolute path would drop the folder.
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
    // A missing file passes through as nothing; only text that was read is unpacked.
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

std::optional<std::string> SetAside(const std::string& file, const std::string& ending)
{
    // The type of the parameter picks the overload of rename that fills an error code instead of
    // throwing.
    return Keep(file, ending, fs::rename);
}

std::optional<std::string> KeepCopy(const std::string& file, const std::string& ending)
{
    // copy_file returns a bool, so it needs this wrapper to fit the parameter.
    return Keep(file, ending, [](const fs::path& from, const fs::path& to, std::error_code& error) {
        fs::copy_file(from, to, error);
    });
}

LoadedSave Load(const std::string& file)
{
    const auto text = ReadPatiently(file);
    if (!text) {
        return {Recover(file), {}};
    }
    const auto [save, problems] = Parse(file, *text);
    if (!save) {
        // Must come before Recover, whose rename would put the temporary file over the damaged
        // one.
        const auto keptAs = SetAside(file, "damaged");
        const auto recovered = Recover(file);
        // After a recovery the name isn't passed on, though the damaged file stays beside the
        // save.
        return {recovered, recovered ? std::nullopt : keptAs};
    }
    const auto& version = save->model.Version();
    const bool isLater = version > foundation::ApplicationVersion();
    // A save of 1.5.0 read by a game of 1.4.0 is written out again for comparison. If the text
    // differs, a copy with the ending 1.5.0 is kept. For a save that isn't later, only problems in
    // parsing lead to a copy.
    if (!problems.empty() || (isLater && engine::ToJson(*save) != *text)) {
        KeepCopy(file, isLater ? version.ToString() : "damaged");
    }
    return {save, {}};
}

} // namespace core::PersistenceFileManager
