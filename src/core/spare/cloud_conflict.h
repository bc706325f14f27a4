#pragma once

#include "core/save/game_save_file.h"

#include <memory>

namespace core {

// Whether the player would have to choose between two saves, told by their dates and devices alone. The game
// compares what they hold. A cloud without a save is nullptr or unfilled.
bool IsOlderThanCloud(const GameSaveMetadata& local, const GameSaveMetadata* cloud);
bool CloudDeviceChanged(const GameSaveMetadata& local, const GameSaveMetadata* cloud);
bool ConflictsWithCloud(const GameSaveMetadata& local, const GameSaveMetadata* cloud);

/// A cloud save put into the folder of the saves by hand. Nothing when there is none.
std::shared_ptr<GameSaveFile> GetDebugCloudSave();

} // namespace core
