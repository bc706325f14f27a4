#pragma once

#include "core/save/game_save_model.h"

#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

/// Brings saves of older versions up to the present rules, in steps.
namespace core {

// In the order in which steps to the same version run.
enum class MigrationType { GameSession, GameInfo, Player };

/// Runs on saves older than its version. A step uses nothing but the document, the default balance and the
/// catalogues: the game has no save while it runs.
struct GameSaveMigrator {
    foundation::SemanticVersion version;
    MigrationType type;
    std::function<void(GameSaveModel&)> migrate;
};

/// A step for each hangar.
GameSaveMigrator GameInfoMigrator(const char* version,
                                  std::function<void(GameSaveModel&, GameInfoModel&)> migrate);

/// Thrown by a step that finds the save not worth keeping.
struct MigrationAbortAndWipeSaveException : std::runtime_error {
    MigrationAbortAndWipeSaveException(const foundation::SemanticVersion& from,
                                       const foundation::SemanticVersion& to, const std::string& reason);
};

namespace GameSaveMigration {

/// Migrates the save, or empties it. Returns the version that it had, or 0.0.0 when it was emptied.
foundation::SemanticVersion Migrate(GameSaveModel& save);
foundation::SemanticVersion Migrate(GameSaveModel& save, const std::vector<GameSaveMigrator>& steps);

/// True while steps run: what they change is no event for anybody.
bool IsMigrationInProgress();

/// The steps of this game. They are made by the room that knows the balance and the catalogues.
void SetSteps(std::vector<GameSaveMigrator> steps);

} // namespace GameSaveMigration

} // namespace core
