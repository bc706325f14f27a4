#pragma once

#include "engine/base/event.h"
#include "progression/achievements/achievements.h"

#include <vector>

namespace progression {

/// Notices when the player reaches an achievement. Nothing of it is saved: each session finds out anew, so
/// that a report that went astray goes out again.
class AchievementManager {
public:
    explicit AchievementManager(Deeds& deeds);

    engine::Event<const Achievement&> OnReached;

    /// In the order in which they were reached, those of earlier sessions first.
    const std::vector<const Achievement*>& Reached() const { return reached; }

private:
    void Evaluate(Deed deed);

    std::vector<const Achievement*> open;
    std::vector<const Achievement*> reached;
    engine::Subscriptions subscriptions;
};

} // namespace progression
