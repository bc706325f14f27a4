#pragma once

#include "foundation/number/number.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace core {
class GameSaveModel;
}

namespace services {

/// How far the player has come in a save.
struct Journey {
    std::string deeds;        ///< what he has done, counted: the same while only his crews work
    std::int64_t seconds = 0; ///< played

    // Not in the text.
    std::string game;
    int rockets = 0;
    int levels = 0;           ///< of all crews
    int purchases = 0;        ///< for real money
    foundation::Number coins; ///< earned so far, as are the season's
    foundation::Number seasonCoins;

    /// He would miss something in that earlier state: what he has done since, or many minutes with his crews.
    bool HasGoneOnFrom(const Journey& earlier) const;
    bool HasEarnedMoreThan(const Journey& other) const;
    /// Both are of one game, and what only ever grows has got farther in this one: the other can't be a later
    /// state.
    bool IsAheadOf(const Journey& other) const;

    /// Short, to be noted beside a save.
    std::string ToText() const;
    static Journey FromText(std::string_view text);
};

Journey JourneyIn(const core::GameSaveModel& save);

} // namespace services
