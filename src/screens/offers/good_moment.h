#pragma once

#include "engine/base/event.h"

namespace ui {

/// When a player who hasn't asked for it may be shown an offer: as he comes back to his hangar, from the map,
/// a page, a launch or a film, before he is at work again, and not right after something else wanted him.
class GoodMoment {
public:
    GoodMoment();
    GoodMoment(const GoodMoment&) = delete;

    /// Every second, wherever the player is.
    void LookAround();
    bool IsNow() const;

private:
    // Real seconds
    double lastElsewhere;
    double lastEvent = 0; // that wanted the player
    double lastTouch = 0;
    engine::Subscription touching;
};

} // namespace ui
