#pragma once

#include "engine/base/event.h"

namespace ui {

enum class ReviewSource { RocketLaunched, SuperLaunchCrate, DailyReward, Settings, Tutorial };

/// Asks the player for a review at good moments, a few times at most. Who says no can write to us instead.
/// Silent as long as there is no place for reviews.
class ReviewPrompt {
public:
    ReviewPrompt();

    void Ask(ReviewSource source);
    /// However often he was asked before.
    static void ForceAsk(ReviewSource source);

    static bool IsDueAfter(int launches);

private:
    engine::Subscriptions subscriptions;
};

} // namespace ui
