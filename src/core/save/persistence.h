#pragma once

#include "core/save/game_save_file.h"
#include "foundation/settings/game_settings_model.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

/// The save of the running game. It is loaded, and migrated, when somebody first asks for a part of it; from
/// then on everybody changes the same records, until Overwrite or Delete. Who keeps a reference into them
/// keeps SaveFile too. Used on the main thread only.
namespace core::Persistence {

SeasonEventModel& GetSeasonEvent();
PlayerModel& GetPlayer();
AnalyticsModel& GetAnalytics();
GameSessionModel& GetGameSession();
/// Makes the hangar's record when there is none: ask only for hangars that exist.
std::shared_ptr<GameInfoModel> GetHangar(HangarId hangar);
GameSaveModel& GetModel();

void Load(bool skipMigration = false);

/// The loaded save, or none.
std::shared_ptr<GameSaveFile> SaveFile();
const GameSaveMetadata* LocalMeta();
/// The version that the save had when it was loaded.
const foundation::SemanticVersion& LoadedVersion();

/// Writes the save in the background and asks for its upload. `onDisk` is told in a later frame, unless the
/// save couldn't be written.
void Flush(bool forceUpload = false, std::function<void()> onDisk = {});
/// Returns once the last Flush has reached the disk, or tells what went wrong.
std::optional<std::string> WaitForDisk();
/// Puts another save, such as one from the cloud, in the place of this one.
void Overwrite(std::shared_ptr<GameSaveFile> save);
void WriteMetadata(const StorageMetadata& metadata);
/// Deletes the save. The next question makes a new one.
void Delete();
/// Forgets what is in memory, as a restart does.
void Unload();

/// The device's settings. The same record for the whole run.
foundation::GameSettingsModel& LoadSettings();
void UpdateSettings(const foundation::GameSettingsModel& settings);

void UpdateLastUsedUserId(const std::string& userId);
/// Empty when nobody has signed in yet.
std::string GetLastKnownUserId();

/// What others do for the save; each may be absent.
struct Helpers {
    std::function<void(bool force)> upload;
    /// Shows the player that the disk is full. Called once a run, on the writer's thread.
    std::function<void()> warnOfFullDisk;
};
void SetHelpers(Helpers helpers);
/// Only that one; the others stay.
void SetFullDiskWarning(std::function<void()> warn);

} // namespace core::Persistence
