#pragma once

#include "core/types/hangar_id.h"
#include "engine/routine/routine.h"

#include <glm/vec2.hpp>

namespace engine {
class Object;
}

namespace ui {

class UniverseMap;

/// The flight along the path of stars to a place that has just been opened, and a look at the one after it.
engine::Routine UnlockCinematic(UniverseMap& map, core::HangarId hangar);

/// A little rocket flies along the stars, from the middle of one world to that of another.
engine::Routine LeadTheWay(engine::Object& galaxy, glm::vec2 from, glm::vec2 to);

} // namespace ui
