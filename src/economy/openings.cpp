/*
 * Tells how many launches are still missing before a feature opens, as a threshold per feature
 * minus the rockets launched so far. Nothing is remembered between calls: thresholds and the
 * launch count are read anew each time.
 */
#include "economy/openings.h"

#include "economy/game_context.h"
#include "economy/remote_settings.h"
#include "foundation/settings/tuning.h"

#include <algorithm>

namespace economy {

namespace {

int RocketsFor(Opening opening)
{
    namespace Settings = foundation::Settings;
    switch (opening) {
    case Opening::Pickups:
    case Opening::PayloadResources:
        return 1;
    case Opening::Bottlenecks:
        return Settings::UpgradeWorkArea::RocketsToUnlockBottleneck;
    case Opening::LaunchSkipping:
        return Settings::MinigameSettings::SkipButtonRocketsLaunched;
    case Opening::UpgradeAmounts:
    case Opening::WorkAreaSwitching:
        return 2;
    case Opening::IdleRewards:
        return Settings::IdleRewardSettings::RocketsRequiredToEnableFeature;
    case Opening::MissionCenterBadge:
        return 3;
    case Opening::OfferBadges:
        return 4;
    case Opening::NoAdsOffer:
        return RemoteSettings::Offers::NoAdsOffer::RocketsToUnlock.Value();
    case Opening::Seasons:
        return Settings::SeasonSettings::RequiredRockets;
    case Opening::MonitoredOffers:
        return 8;
    }
    // A value without a case needs no rockets and so counts as open from the start.
    return 0;
}

} // namespace

int RocketsUntil(Opening opening)
{
    // UpgradeAmounts needs 2: after one launch 1 is left, after five max(0, -3) gives 0, which
    // IsOpen relies on.
    return std::max(0, RocketsFor(opening) - Context().totalRocketsLaunched());
}

} // namespace economy
