#pragma once

#include "engine/base/event.h"

namespace progression {

/// What the player does that missions and achievements count. A mission may count several kinds.
enum class Deed : unsigned {
    None = 0,
    CollectItem = 1 << 0,
    UpgradeFloor = 1 << 1,
    UpgradeElevator = 1 << 2,
    UpgradeDeliverer = 1 << 3,
    UpgradeAny = UpgradeFloor | UpgradeElevator | UpgradeDeliverer,
    CatchInLaunch = 1 << 4,
    MissInLaunch = 1 << 5,
    OpenLootBox = 1 << 6,
    LaunchRocket = 1 << 7,
    UseBattery = 1 << 8,
    UseLeaderSkill = 1 << 9,
    BuyResearch = 1 << 10,
    EarnCoins = 1 << 11,
    UpgradeLeader = 1 << 12,
    OpenHangar = 1 << 13,
};

constexpr Deed operator|(Deed a, Deed b)
{
    return static_cast<Deed>(static_cast<unsigned>(a) | static_cast<unsigned>(b));
}
constexpr bool Contains(Deed many, Deed one)
{
    return (static_cast<unsigned>(many) & static_cast<unsigned>(one)) != 0;
}

/// Hears of everything that is counted, once a session: whoever counts needs only this. The statistics know
/// of a deed before it is told here.
class Deeds {
public:
    /// All managers that it listens to must be there.
    Deeds();

    engine::Event<Deed, int> OnDone; // with how many at once

private:
    template <class... Args>
    void Follow(engine::Event<Args...>& event, Deed deed)
    {
        subscriptions += event.Subscribe([this, deed](Args...) { OnDone(deed, 1); });
    }

    engine::Subscriptions subscriptions;
};

} // namespace progression
