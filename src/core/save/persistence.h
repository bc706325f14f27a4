#pragma once

#include "core/types/hangar_id.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace foundation {
class SemanticVersion;
struct GameSettingsModel;
} // namespace foundation

namespace core {
class GameSaveModel;
struct AnalyticsModel;
struct GameInfoModel;
struct GameSaveFile;
struct GameSaveMetadata;
struct GameSessionModel;
struct PlayerModel;
struct SeasonEventModel;
struct StorageMetadata;
} // namespace core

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

/// Throws when there is a save that can't be read from the disk: it may be whole, and must not be lost.
void Load(bool skipMigration = false);
/// The name under which an old save was kept because it couldn't be used, for the player to be told; once.
std::optional<std::string> TakeKeptSave();

/// While a game is built from the save, nothing is written: if that fails, the file is as it was. What was to
/// be written meanwhile is, once writes are allowed again, and who waits for that hears of it then.
void HoldWrites();
void AllowWrites();
bool AreWritesHeld();

/// The loaded save, or none.
std::shared_ptr<GameSaveFile> SaveFile();
/// The same as the text of its file, as it was last written: for who sends it elsewhere.
std::shared_ptr<const std::string> SaveText();
const GameSaveMetadata* LocalMeta();
/// The version that the save had when it was loaded.
const foundation::SemanticVersion& LoadedVersion();

/// Writes the save in the background and asks for its upload. `onDisk` is told in a later frame, unless the
/// save couldn't be written.
void Flush(bool forceUpload = false, std::function<void()> onDisk = {});
/// Returns once the last Flush has reached the disk, or tells what went wrong.
std::optional<std::string> WaitForDisk();
/// The last save that was finished didn't reach the disk.
bool HasFailed();
/// Puts another save, such as one from the cloud, in the place of this one.
void Overwrite(std::shared_ptr<GameSaveFile> save);
void WriteMetadata(const StorageMetadata& metadata);
/// Deletes the save. The next question makes a new one.
void Delete();
/// The same, with the old save kept beside. False, and nothing has changed, when it can't be.
bool BeginAnew();
/// Forgets what is in memory, as a restart does.
void Unload();

/// The device's settings. The same record for the whole run.
foundation::GameSettingsModel& LoadSettings();
void UpdateSettings(const foundation::GameSettingsModel& changed);

void UpdateLastUsedUserId(const std::string& userId);
/// Empty when nobody has signed in yet.
std::string GetLastKnownUserId();

/// What others do for the save; each may be absent.
struct Helpers {
    std::function<void(bool force)> upload;
    /// Tells the player that the game couldn't be saved. Called on the writer's thread, and not again before
    /// a save has reached the disk.
    std::function<void(bool diskIsFull)> warnOfFailure;
};
void SetHelpers(Helpers helpers);
// Only that one; the others stay.
void SetUpload(std::function<void(bool force)> upload);
void SetFailureWarning(std::function<void(bool diskIsFull)> warn);

} // namespace core::Persistence
