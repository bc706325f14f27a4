#pragma once

#include "engine/base/event.h"

namespace ui {

/// When a player who hasn't asked for it may be shown an offer: as he first rests after coming back to his
/// hangar, from the map, a page, a launch or a film, and not right after something else wanted him.
class GoodMoment {
public:
    GoodMoment();
    GoodMoment(const GoodMoment&) = delete;

    /// To be asked every second, wherever the player is.
    bool IsNow();

private:
    int rested = 0; // seconds since he came back
    // Real seconds
    double lastEvent = 0; // that wanted the player
    double lastTouch = 0;
    engine::Subscription touching;
};

} // namespace ui
