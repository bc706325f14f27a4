#include "services/play_statistics.h"

#include "engine/scene/now.h"

#include <algorithm>

namespace services {

using core::Workstation;

void PlayStatistics::UpdateTotalPlayTime(std::int64_t seconds)
{
    model.totalTimePlayed += seconds;
    model.lastTimePlayedUtc = engine::UtcNow();
}

void PlayStatistics::OnAdWatched()
{
    ++model.totalAdsWatched;
    OnAdWatchedReceived.Raise();
}

void PlayStatistics::DismissAd()
{
    ++model.totalAdsDismissed;
    OnAdDismissed();
}

void PlayStatistics::CompleteMinigameInteraction(bool completed)
{
    ++(completed ? model.minigameSuccessInteractions : model.minigameFailureInteractions);
    OnMinigameInteraction(completed);
}

void PlayStatistics::CollectDropItem()
{
    ++model.dropItemsCollected;
    OnDropItemCollected();
}

void PlayStatistics::UpgradeWorkArea(core::Workstation workstation, int currentLevel, int upgradeCount)
{
    int& maximum = workstation == core::Workstation::Platform   ? model.maximumPlatformLevel
                   : workstation == core::Workstation::Elevator ? model.maximumElevatorLevel
                                                                : model.maximumDelivererLevel;
    maximum = std::max(maximum, currentLevel);
    model.workstationLevelSum += upgradeCount;
}

void PlayStatistics::LaunchRocket(int floors)
{
    model.maximumRocketSizeLaunched = std::max(model.maximumRocketSizeLaunched, floors);
}

} // namespace services
