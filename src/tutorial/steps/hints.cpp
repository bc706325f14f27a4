#include "tutorial/steps/hints.h"

#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/player/player.h"
#include "production/mission/mission.h"
#include "services/play_statistics.h"
#include "tutorial/steps/hangar.h"

#include <utility>

namespace tutorial {

using engine::Routine;
using engine::Seconds;
using production::Mission;

namespace {

const Spot Gems("Gems");
const Spot Gift("gift/Get");
const Spot Visitor("PrizeCrane");
const Spot UseBattery("item_confirmation/Confirm");
const Spot Battery("battery");
const Spot BatteryDisplay("boost_panel");

/// Whoever has got so far doesn't need to be told.
bool KnowsLaunches()
{
    return RocketsLaunched() > 1;
}

Routine ShowGems(Guide& guide, Guide::Condition hasSome, std::string term)
{
    while (!hasSome() || !Guide::IsCalm()) {
        co_await Seconds{1};
    }
    co_await guide.Remark(
        {.term = std::move(term), .fits = Guide::IsCalm, .shown = {.targets = {Gems}, .framed = true}});
}

} // namespace

Routine HelpWithPayload(Guide& guide)
{
    constexpr int patience = 10;
    constexpr int lessons = 2; // in as many missions, the first one aside
    const auto isMissing = InMission([](const Mission& mission) {
        return IsPayloadOpen(mission) && mission.objectives->RocketBuild().IsComplete();
    });
    int told = -1; // after so many launches; he may spend the money again and again
    while (RocketsLaunched() <= lessons) {
        co_await Guide::Lasting(isMissing, patience);
        co_await Guide::Calm();
        // Who goes on training his crews never has enough for it.
        const bool isNew = std::exchange(told, RocketsLaunched()) != RocketsLaunched();
        const bool isSaving = !InMission(CanPayPayload)();
        co_await LeadToPayload(guide, isNew && isSaving && RocketsLaunched() < lessons
                                          ? "Main/tutorial_help_with_payload_01"
                                          : "");
    }
}

Routine HelpWithLaunch(Guide& guide)
{
    if (KnowsLaunches()) {
        co_return;
    }
    constexpr int patience = 10;
    co_await Guide::Lasting(CanLaunch, patience);
    co_await LeadToLaunch(guide, "Main/tutorial_help_launch_01",
                          [isReady = InMission(IsReadyToLaunch)] { return !isReady(); });
}

Routine ShowFirstGems(Guide& guide)
{
    const auto hasSome = [] { return economy::Player::Current().adCurrencyWallet.TotalEarned() > 0; };
    while (!hasSome()) {
        co_await Seconds{1};
        // The first gift is free, but who would think of tapping a drone?
        if (Guide::IsCalm() && IsInPicture(Visitor)) {
            co_await guide.Lead({.targets = {Visitor.When(Guide::IsCalm)},
                                 .term = "Main/tutorial_first_visitor_01",
                                 .told = 1},
                                [=] { return hasSome() || IsSeen(Gift) || !IsSeen(Visitor); });
            co_await guide.Lead({.targets = {Gift}}, [=] { return hasSome() || !IsSeen(Gift); });
        }
    }
    co_await ShowGems(guide, hasSome, "Main/tutorial_first_ad_currency_01");
}

Routine ShowMoreGems(Guide& guide)
{
    co_await ShowGems(
        guide,
        [] {
            return core::Get<services::PlayStatistics>().Model().totalAdsWatched >= 2 &&
                   core::Tutorial().WasStepTriggered(core::TutorialStepId::OneMoreLaunch); // the shop is open
        },
        "Main/tutorial_second_ad_currency_01");
}

Routine RemindOfBatteries(Guide& guide)
{
    // The substep keeps after how many launches a battery was used or none was left.
    constexpr int launchesWithout = 2;
    constexpr float share = 0.3f;
    const auto& inventory = economy::Player::Current().inventory;
    const auto hasBattery = [&inventory] {
        return !inventory.ItemsOf(economy::ItemClass::IncomeBoost).empty();
    };
    const auto used = std::make_shared<bool>(false);
    const auto listening =
        economy::Player::Current().inventory.OnIncomeBoostConsumed.Subscribe([&guide, used] {
            guide.Substep() = RocketsLaunched();
            *used = true;
        });
    if (!hasBattery()) {
        guide.Substep() = RocketsLaunched();
    }
    const auto hasBegun = InMission(
        [](const Mission& mission) { return mission.objectives->RocketBuild().CompletionRatio() >= share; });
    co_await Guide::Lasting(
        [&] {
            return RocketsLaunched() - guide.Substep() >= launchesWithout && Guide::IsCalm() && hasBegun() &&
                   hasBattery() &&
                   !core::Tutorial().InProgress(core::TutorialStepId::GearOfFortune); // one thing at a time
        },
        2);
    constexpr double patience = 20;
    const double end = engine::Now() + patience;
    *used = false;
    co_await guide.Lead({.targets = {UseBattery, Battery, BatteryDisplay.When(Guide::IsCalm)},
                         .term = "Main/tutorial_batteries_unused_01",
                         .look = LookAtBatteries},
                        [=] { return *used || engine::Now() > end; });
}

} // namespace tutorial
