#pragma once

#include "core/save/daily_mission_models.h"
#include "progression/missions/mission_tables.h"

#include <memory>

namespace progression {

using MissionList = core::RecordList<core::DefinedDailyMission>;

/// A mission of that kind, with an objective and a reward drawn for this player. It pays Space Cash or one
/// item.
std::shared_ptr<core::DefinedDailyMission> MakeMission(const DailyMission& kind, bool mayPayBattery = true);

/// Another mission beside those that the player has. None when he has one of every kind.
std::shared_ptr<core::DefinedDailyMission> DrawMission(const MissionList& held);

} // namespace progression
