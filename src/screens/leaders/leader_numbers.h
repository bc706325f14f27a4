#pragma once

#include "economy/leaders/leader_balance.h"

#include <array>
#include <string>

namespace ui {

/// What a leader does for his hangar all the time, as the screens say it.
struct LeaderPassive {
    economy::PassiveAbilityId id;
    const char* row; ///< shows it, in the leader's page and when he levels up
    std::string (*format)(float bonus);

    /// At that level.
    float Of(const economy::SuperWorkerBalance& balance) const;
};

/// 8m, 1m 05s.
std::string ShortTime(float seconds);

extern const std::array<LeaderPassive, 3> LeaderPassives;

} // namespace ui
