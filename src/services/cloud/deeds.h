#pragma once

#include <string>

namespace core {
class GameSaveModel;
}

namespace services {

/// What the player has done in a save, counted, as a short text. It stays the same while only his crews work,
/// so two saves with the same one differ in nothing that he would miss.
std::string DeedsIn(const core::GameSaveModel& save);

/// Both are of one game, and what only ever grows has got farther in this one: the other can't be a later
/// state.
bool IsAheadOf(const core::GameSaveModel& save, const core::GameSaveModel& other);

} // namespace services
