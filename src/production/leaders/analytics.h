#pragma once

#include "economy/leaders/leader_config.h"

#include <string_view>

namespace production::Analytics {

void PlayerLeadersInventory();
void LeaderSkillUpgrade(std::string_view leaderId, economy::WorkerBoostEffect skill, int level, int cost);

} // namespace production::Analytics
