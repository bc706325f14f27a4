#pragma once

#include "progression/missions/mission_tables.h"

#include <string>
#include <string_view>

namespace ui {

/// The picture of what is to be done.
inline std::string MissionPicture(const progression::DailyMission& kind)
{
    return "missions/" + kind.missionNumber;
}

/// The colour by which players tell how hard it is.
constexpr std::string_view DifficultyStyle(progression::MissionDifficulty difficulty)
{
    constexpr std::string_view styles[] = {"greenFace", "blueFace", "purpleFace", "orangeFace"};
    return styles[static_cast<int>(difficulty) - 1];
}

} // namespace ui
