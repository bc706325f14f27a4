#pragma once

namespace economy {

/// What the player meets only after some rockets, one new thing at a time. The steps of the guide have their
/// own numbers.
enum class Opening {
    Pickups,
    PayloadResources,
    Bottlenecks,
    LaunchSkipping,
    UpgradeAmounts,
    WorkAreaSwitching,
    IdleRewards,
    MissionCenterBadge,
    OfferBadges,
    NoAdsOffer,
    Seasons,
    MonitoredOffers,
};

/// How many he still has to launch; 0 once it is open.
int RocketsUntil(Opening opening);
inline bool IsOpen(Opening opening)
{
    return RocketsUntil(opening) == 0;
}

} // namespace economy
