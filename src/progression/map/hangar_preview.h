#pragma once

#include "core/game_info.h"
#include "foundation/number/number.h"

namespace progression {

/// What a hangar is doing while the player looks at it from the map.
struct HangarPreview {
    foundation::Number incomePerSecond; ///< while the player is there
    foundation::Number awayPerSecond;   ///< while he is elsewhere; zero for the hangar that he is in
    bool needsHelp = false;             ///< an incident keeps him from earning more there than elsewhere
    float built = 0; ///< share of its rocket, with what the crews have earned since the player left them
    bool isReadyToLaunch = false;

    static HangarPreview Of(const core::GameInfo& hangar);
};

} // namespace progression
