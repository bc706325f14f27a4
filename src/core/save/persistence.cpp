/*
 * Keeps the running game's one save in memory and moves it between the disk and its users. The
 * getters of its parts go through GetModel, which loads on first use: read, migrate, check the
 * ranges, and only then put the result in `save`. On the way back, Flush raises the version,
 * WriteSave makes the text on the calling thread, and a background writer puts it on the disk and
 * reports through `shared`, under its mutex. While writes are held, requests gather in `held`
 * until AllowWrites. Settings and the user's id go through the preferences instead, which Flush
 * commits.
 */
#include "core/save/persistence.h"

#include "core/save/game_save_file.h"
#include "core/save/migration.h"
#include "core/save/persistence_file_manager.h"
#include "core/save/ranges.h"
#include "engine/app/device.h"
#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/file_queue.h"
#include "engine/data/preferences.h"
#include "foundation/settings/game_settings_model.h"
#include "foundation/thread/main_thread.h"
#include "foundation/version/application_version.h"

#include <mutex>
#include <stdexcept>
#include <utility>
#include <vector>

using engine::Log;
using engine::PlayerPreferences;
using foundation::ApplicationVersion;
using foundation::SemanticVersion;

namespace core::Persistence {

namespace {

constexpr const char* SaveName = "ActiveSave.json";
constexpr const char* SettingsKey = "Settings";
constexpr const char* UserIdKey = "UserId";

std::shared_ptr<GameSaveFile> save;
// The text last made, with the save that it belongs to. The weak pointer doesn't keep a replaced
// save alive, and can't take a new save at the same address for the old one.
struct {
    std::weak_ptr<GameSaveFile> save;
    std::shared_ptr<const std::string> text;
} lastText;
SemanticVersion loadedVersion;
std::optional<std::string> keptSave;
bool loading = false;
bool writesHeld = false;
/// What was asked for while writes were held.
struct HeldFlush {
    bool forceUpload = false;
    std::vector<std::function<void()>> onDisk;
};
// Empty means that nobody asked for a write; a request without force or listeners still counts as
// one.
std::optional<HeldFlush> held;
foundation::GameSettingsModel settings;
bool settingsAreRead = false;

/// What the writer's thread and this one share.
struct {
    std::mutex mutex;
    Helpers helpers;
    std::optional<std::string> saveError; // until a save has reached the disk again
} shared;

void HandleWriteError(const std::filesystem::path& path, const std::exception& error)
{
    const auto* system = dynamic_cast<const std::system_error*>(&error);
    const bool full = system && engine::IsDiskFull(system->code());
    Log::Error("[Save] {}{}", full ? "Disk full. Error: " : "", error.what());

    std::function<void(bool)> warn;
    {
        const std::lock_guard lock(shared.mutex);
        // Other files go through the same queue; their errors are logged and nothing more.
        if (path == PersistenceFileManager::GetFullPath(SaveName)) {
            // Of several failures in a row only the first warns. The next save that reaches the
            // disk clears the error, and a failure after that warns again.
            if (!shared.saveError) {
                warn = shared.helpers.warnOfFailure;
            }
            shared.saveError = error.what();
        }
    }
    // Called after the lock is released: a warning that asks HasFailed would otherwise lock the
    // same mutex twice.
    if (warn) {
        warn(full);
    }
}

void ForgetError()
{
    const std::lock_guard lock(shared.mutex);
    shared.saveError.reset();
}

void WriteSave(std::function<void()> written = {})
{
    // Overwrite and WriteMetadata are held here. AllowWrites answers them with a whole Flush, so
    // they then ask for an upload too.
    if (writesHeld) {
        if (!held) {
            held.emplace();
        }
        return;
    }
    // The text is fixed here, so later changes to the save can't get into a write that is under
    // way.
    lastText = {save, std::make_shared<const std::string>(engine::ToJson(*save))};
    engine::Files().Write(PersistenceFileManager::GetFullPath(SaveName), lastText.text,
                          [written = std::move(written)] {
                              // Comes first, so that whoever is told finds the error already
                              // cleared.
                              ForgetError();
                              if (written) {
                                  written();
                              }
                          });
}

std::shared_ptr<GameSaveFile> NewSave()
{
    auto fresh = std::make_shared<GameSaveFile>();
    fresh->metadata = GameSaveMetadata(engine::DeviceId());
    fresh->model.SetVersion(ApplicationVersion());
    return fresh;
}

} // namespace

SeasonEventModel& GetSeasonEvent()
{
    return GetModel().seasonEventModel;
}

PlayerModel& GetPlayer()
{
    return GetModel().playerModel;
}

AnalyticsModel& GetAnalytics()
{
    return GetModel().analyticsModel;
}

GameSessionModel& GetGameSession()
{
    return GetModel().gameSessionModel;
}

std::shared_ptr<GameInfoModel> GetHangar(HangarId hangar)
{
    return GetModel().GetGameInfo(hangar);
}

GameSaveModel& GetModel()
{
    if (!save) {
        Load();
    }
    return save->model;
}

void Load(bool skipMigration)
{
    engine::Files().OnError(HandleWriteError);
    if (PlayerPreferences().Has("Application") || PlayerPreferences().Has("GameKey")) {
        PlayerPreferences().DeleteAll();
        PlayerPreferences().Commit();
        Log::Info("Wiping game save. Support for versions prior to 1.12.0 was deprecated");
    }
    // A migration step that calls GetModel gets here again while `save` is still empty. It throws,
    // because loading anew would run the same step without end.
    if (loading) {
        throw std::logic_error("GameSaveFile is being loaded.");
    }
    loading = true;
    // A shared pointer runs its deleter even for null, so `loading` is cleared also when an
    // exception leaves this function.
    const std::shared_ptr<void> done(nullptr, [](void*) { loading = false; });

    loadedVersion = ApplicationVersion();
    auto [found, keptAs] = PersistenceFileManager::Load(SaveName);
    if (found && !skipMigration) {
        loadedVersion = GameSaveMigration::Migrate(found->model);
        // The model is empty now, but the file still has the old content. It must be copied before
        // the next write replaces it.
        if (loadedVersion == SemanticVersion::ZeroVersion) {
            keptAs = PersistenceFileManager::KeepCopy(SaveName, "old");
        }
    }
    if (found) {
        CheckRanges(found->model);
    }
    if (keptAs) {
        keptSave = keptAs;
    }
    // Assigned last: when reading or migrating throws, `save` is as it was.
    save = found ? std::move(found) : NewSave();
}

std::optional<std::string> TakeKeptSave()
{
    return std::exchange(keptSave, std::nullopt);
}

void HoldWrites()
{
    writesHeld = true;
}

void AllowWrites()
{
    // Cleared first, or Flush would only hold the request again. Three held flushes, one of them
    // forced, become one write and one forced upload, and all their listeners are told.
    writesHeld = false;
    if (const auto due = std::exchange(held, std::nullopt)) {
        Flush(
            due->forceUpload, due->onDisk.empty() ? std::function<void()>() : [told = due->onDisk] {
                for (const auto& tell : told) {
                    tell();
                }
            });
    }
}

bool AreWritesHeld()
{
    return writesHeld;
}

std::shared_ptr<GameSaveFile> SaveFile()
{
    return save;
}

std::shared_ptr<const std::string> SaveText()
{
    // Makes the text anew only when another save has taken the place of the one it was made from.
    // Changes to the same save since its last write don't show.
    if (lastText.save.lock() != save) {
        lastText = {save, std::make_shared<const std::string>(engine::ToJson(*save))};
    }
    return lastText.text;
}

const GameSaveMetadata* LocalMeta()
{
    return save ? &save->metadata : nullptr;
}

const SemanticVersion& LoadedVersion()
{
    if (!save) {
        Log::Error("Failed to get loaded version. Reason: no game file loaded");
    }
    return loadedVersion;
}

void Flush(bool forceUpload, std::function<void()> onDisk)
{
    if (writesHeld) {
        if (!held) {
            held.emplace();
        }
        held->forceUpload |= forceUpload;
        if (onDisk) {
            held->onDisk.push_back(std::move(onDisk));
        }
        return;
    }
    if (save) {
        // A save from a later version keeps it: its migrations must not run on it again.
        if (save->model.Version() < ApplicationVersion()) {
            // Under a game of 1.4.0, a save of 1.3.0 is raised to 1.4.0, and one of 1.5.0 stays.
            save->model.SetVersion(ApplicationVersion());
        }
        WriteSave(onDisk ? [onDisk] { foundation::MainThread::Schedule(onDisk); } : std::function<void()>());
        // Follows WriteSave, so that SaveText already gives the text that is being written.
        if (shared.helpers.upload) {
            shared.helpers.upload(forceUpload);
        }
    }
    // Needed without a save too, since the settings and the user's id are kept there.
    PlayerPreferences().Commit();
}

std::optional<std::string> WaitForDisk()
{
    // Waits before it locks: the writer needs the same mutex to report how the save went.
    engine::Files().Wait();
    const std::lock_guard lock(shared.mutex);
    return shared.saveError;
}

bool HasFailed()
{
    const std::lock_guard lock(shared.mutex);
    return shared.saveError.has_value();
}

void Overwrite(std::shared_ptr<GameSaveFile> newSave)
{
    if (!newSave) {
        Log::Error("[Save] There is no save to put in the place of this one (gameSaveFile)");
        return;
    }
    // The new save is migrated and checked before it replaces the old one, so an exception leaves
    // the old one in use.
    loadedVersion = GameSaveMigration::Migrate(newSave->model);
    CheckRanges(newSave->model);
    save = std::move(newSave);
    WriteSave();
}

void WriteMetadata(const StorageMetadata& metadata)
{
    if (!save) {
        return;
    }
    save->metadata.Update(metadata);
    WriteSave();
}

void Delete()
{
    PersistenceFileManager::Delete(SaveName);
    save.reset();
}

bool BeginAnew()
{
    if (PersistenceFileManager::Exists(SaveName) && !PersistenceFileManager::SetAside(SaveName, "old")) {
        return false;
    }
    PersistenceFileManager::Delete(SaveName); // and what an interrupted write has left
    Unload();
    return true;
}

// Held requests are dropped and their listeners aren't told. The name of a kept save and the
// helpers stay.
void Unload()
{
    writesHeld = false;
    held.reset();
    save.reset();
    settingsAreRead = false;
    ForgetError();
}

foundation::GameSettingsModel& LoadSettings()
{
    // The flag is set before reading, so settings that can't be read are reported once and not at
    // each call. The record is refilled in place, which keeps references to it valid after Unload.
    if (!std::exchange(settingsAreRead, true)) {
        settings = {};
        std::string error;
        if (!engine::FromJson(PlayerPreferences().GetText(SettingsKey, "{}"), settings, &error)) {
            Log::Error("[Settings] Start afresh, because they can't be read: {}", error);
        }
    }
    return settings;
}

void UpdateSettings(const foundation::GameSettingsModel& changed)
{
    PlayerPreferences().SetText(SettingsKey, engine::ToJson(changed));
}

void UpdateLastUsedUserId(const std::string& userId)
{
    PlayerPreferences().SetText(UserIdKey, userId);
}

std::string GetLastKnownUserId()
{
    try {
        return PlayerPreferences().GetText(UserIdKey);
    } catch (const std::logic_error& error) {
        Log::Error("GetKnownUserId can only be called from the main thread: {}", error.what());
        return {};
    }
}

void SetHelpers(Helpers helpers)
{
    const std::lock_guard lock(shared.mutex);
    shared.helpers = std::move(helpers);
}

void SetUpload(std::function<void(bool)> upload)
{
    const std::lock_guard lock(shared.mutex);
    shared.helpers.upload = std::move(upload);
}

void SetFailureWarning(std::function<void(bool diskIsFull)> warn)
{
    // The writer's thread copies this helper in HandleWriteError, hence the lock.
    const std::lock_guard lock(shared.mutex);
    shared.helpers.warnOfFailure = std::move(warn);
}

} // namespace core::Persistence
