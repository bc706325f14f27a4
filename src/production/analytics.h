#pragma once

#include "core/save/objective.h"
#include "core/save/research_models.h"
#include "core/types/currency_type.h"
#include "core/types/hangar_id.h"
#include "economy/leaders/super_worker_config.h"

#include <string_view>

namespace production::Analytics {

void LevelState(core::ObjectiveStateEnum state, core::RocketBuildObjectiveStateEnum subState, int mission);
void ResearchBought(core::HangarId hangar, core::ResearchId research, int level, int maximum,
                    core::CurrencyType paid);

void PlayerLeadersInventory();
void LeaderSkillUpgrade(std::string_view leaderId, economy::WorkerBoostEffect skill, int level, int cost);

} // namespace production::Analytics
