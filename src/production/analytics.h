#pragma once

#include "core/save/objective.h"
#include "core/save/research_models.h"
#include "core/types/currency_type.h"
#include "core/types/hangar_id.h"

namespace production::Analytics {

void LevelState(core::ObjectiveStateEnum state, core::RocketBuildObjectiveStateEnum subState, int mission);
void ResearchBought(core::HangarId hangar, core::ResearchId research, int level, int maximum,
                    core::CurrencyType paid);

} // namespace production::Analytics
