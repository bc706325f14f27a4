#pragma once

#include "production/mission/hangar.h"
#include "production/mission/hangar_modifiers_manager.h"

#include <memory>

namespace production {

/// Gives a hangar its bonuses: those of its research, if it has any, and those of whoever leads it, from now
/// on. A hangar without a leader gets the one who stands in everywhere.
void ConnectBonuses(Hangar& hangar, const std::shared_ptr<ModifierSource>& research = nullptr);

} // namespace production
