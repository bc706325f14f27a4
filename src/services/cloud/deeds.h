#pragma once

#include <string>

namespace core {
class GameSaveModel;
}

namespace services {

/// What the player has done in a save, counted, as a short text. It stays the same while only his crews work,
/// so two saves with the same one differ in nothing that he would miss.
std::string DeedsIn(const core::GameSaveModel& save);

} // namespace services
