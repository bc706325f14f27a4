#pragma once

#include "core/hangar_id.h"
#include "engine/routine/routine.h"

namespace ui {

class UniverseMap;

/// The flight along the path of stars to a place that has just been opened, and a look at the one after it.
engine::Routine UnlockCinematic(UniverseMap& map, core::HangarId hangar);

} // namespace ui
