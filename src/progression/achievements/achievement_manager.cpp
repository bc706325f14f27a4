#include "progression/achievements/achievement_manager.h"

namespace progression {

AchievementManager::AchievementManager(Deeds& deeds)
{
    for (const Achievement& achievement : Achievements()) {
        (achievement.IsReached() ? reached : open).push_back(&achievement);
    }
    subscriptions += deeds.OnDone.Subscribe([this](Deed deed, int) { Evaluate(deed); });
}

void AchievementManager::Evaluate(Deed deed)
{
    for (std::size_t i = 0; i < open.size();) {
        const Achievement& achievement = *open[i];
        if (Contains(achievement.deed, deed) && achievement.IsReached()) {
            open.erase(open.begin() + static_cast<std::ptrdiff_t>(i));
            reached.push_back(&achievement);
            OnReached(achievement);
        } else {
            ++i;
        }
    }
}

} // namespace progression
