#include "services/play_statistics.h"

#include "engine/app/now.h"

#include <algorithm>

namespace services {

using economy::Workstation;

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

void PlayStatistics::CompleteMinigameInteraction(bool completed)
{
    ++(completed ? model.minigameSuccessInteractions : model.minigameFailureInteractions);
}

void PlayStatistics::UpgradeWorkArea(Workstation workstation, int currentLevel, int upgradeCount)
{
    int& maximum = workstation == Workstation::Platform   ? model.maximumPlatformLevel
                   : workstation == Workstation::Elevator ? model.maximumElevatorLevel
                                                          : model.maximumDelivererLevel;
    maximum = std::max(maximum, currentLevel);
    model.workstationLevelSum += upgradeCount;
}

void PlayStatistics::LaunchRocket(int floors)
{
    model.maximumRocketSizeLaunched = std::max(model.maximumRocketSizeLaunched, floors);
}

} // namespace services
