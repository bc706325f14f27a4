#include "tutorial/steps/hints.h"

#include "boosts/incidents/incident_manager.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/player/player.h"
#include "engine/ui/inspect.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"
#include "screens/hangar/work_area_ui.h"
#include "screens/upgrade/upgrade_ui.h"
#include "services/play_statistics.h"
#include "tutorial/steps/hangar.h"
#include "ui/hud/persistent_ui.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <utility>

namespace tutorial {

using core::Workstation;
using engine::Routine;
using engine::Seconds;
using engine::Until;
using production::BaseWorkArea;
using production::Mission;

namespace {

const Spot Crew("WorkAreaUI[{}]/Unlocked");
const Spot OnlyCrew("WorkAreaUI/Unlocked");
const Spot Upgrade("UpgradePanel/Buy");
const Spot CloseUpgrade("UpgradePanel/Close");
const Spot Gems("Gems");
const Spot Gift("gift/Get");
const Spot Visitor("PrizeCrane");
const Spot UseBattery("item_confirmation/Confirm");
const Spot Battery("battery");
const Spot BatteryDisplay("boost_panel");

/// Ends when something has been so for that long without a break.
Routine Lasting(Guide::Condition holds, int seconds)
{
    for (int held = 0; held < seconds; held = holds() ? held + 1 : 0) {
        co_await Seconds{1};
    }
}

bool HoldsBack(const BaseWorkArea& area)
{
    const ui::WorkAreaUI* button = ButtonOf(area);
    const bool isInTrouble =
        core::Get<boosts::IncidentManager>().Find(area.Mission().info->HangarId()) != nullptr;
    return button && !isInTrouble && !area.IsLocked() && button->Unlocked().IsBottleneckShown();
}

/// Whoever has got so far doesn't need to be told.
bool KnowsBottlenecks(const Mission& mission)
{
    constexpr int enough = 20;
    return mission.deliverer->Level() >= enough || mission.elevator->Level() >= enough;
}

/// The same for the end of a mission.
bool KnowsLaunches()
{
    return RocketsLaunched() > 1;
}

BaseWorkArea& AreaOf(const Mission& mission, Workstation station)
{
    return station == Workstation::Elevator ? static_cast<BaseWorkArea&>(*mission.elevator)
                                            : static_cast<BaseWorkArea&>(*mission.deliverer);
}

/// The one that is seen to hold back the others, or none.
BaseWorkArea* Bottleneck(const Mission& mission)
{
    for (const Workstation station : {Workstation::Deliverer, Workstation::Elevator}) {
        if (BaseWorkArea& area = AreaOf(mission, station); HoldsBack(area)) {
            return &area;
        }
    }
    return nullptr;
}

/// And something can be done about it.
Guide::Condition IsHeldBackBy(Workstation station)
{
    return [ask = InMission([station](const Mission& mission) {
                BaseWorkArea& area = AreaOf(mission, station);
                return HoldsBack(area) && area.MaxUpgradeAmount() > 0;
            })] { return Guide::IsCalm() && ask(); };
}

/// Shows where a crew is trained, for as long as that helps, then the way out of the panel. Not for ever.
Routine LeadToTraining(Guide& guide, BaseWorkArea& area, std::string term, Guide::Condition isEnough)
{
    constexpr double patience = 15;
    const engine::Ref<BaseWorkArea> crew(area);
    const std::vector<BaseWorkArea*> areas = production::WorkAreasOf(area.Mission());
    const auto button = static_cast<std::size_t>(std::ranges::find(areas, &area) - areas.begin()) + 1;
    // On the first flight, the others' buttons are hidden.
    const auto isAlone = [] { return engine::ui::FindAll("WorkAreaUI").size() == 1; };
    const auto isOpen = [crew] {
        return crew && ui::PersistentUI::Current()->Find<ui::UpgradeUI>()->IsOpenFor(*crew);
    };
    const auto look = [crew] {
        if (crew) {
            LookAt(*crew);
        }
    };
    const double end = engine::Now() + patience;
    co_await guide.Lead(
        {.targets = {Upgrade.When(isOpen), Crew.For(button), OnlyCrew.When(isAlone)},
         .term = std::move(term),
         .look = look},
        [=] { return !crew || crew->MaxUpgradeAmount() == 0 || isEnough() || engine::Now() > end; });
    co_await guide.Lead({.targets = {CloseUpgrade}},
                        [=] { return !isOpen() || engine::Now() > end + patience; });
}

Routine PointAtBottleneck(Guide& guide, Workstation station, std::string term)
{
    co_await LeadToTraining(
        guide, AreaOf(core::Get<Mission>(), station), std::move(term),
        InMission([station](const Mission& mission) { return !HoldsBack(AreaOf(mission, station)); }));
}

Routine HelpTwice(Guide& guide, Workstation station, std::string term)
{
    constexpr int patience = 30;
    const bool isFirstHangar = core::Get<Mission>().info->HangarId() == core::HangarId::FirstHangar;
    while (isFirstHangar && guide.Substep() < 2) {
        co_await Lasting(IsHeldBackBy(station), patience);
        ++guide.Substep();
        co_await PointAtBottleneck(guide, station, term);
    }
}

Routine Wiggle(engine::Ref<engine::ui::Rect> rect)
{
    co_await engine::During{0.6, [rect](float share) {
                                if (rect) {
                                    rect->SetAngle(7 * std::sin(share * 18.85f) * (1 - share));
                                }
                            }};
}

constexpr int ManyLevels = 10;

/// The highest floor for which the player has saved so many levels and more: it earns the most.
BaseWorkArea* RichestFloor(const Mission& mission, int levels = ManyLevels)
{
    for (const auto& floor : std::views::reverse(mission.engineers)) {
        if (!floor->IsLocked() && !floor->IsMaxLevel() && floor->MaxUpgradeAmount() >= levels) {
            return floor.Get();
        }
    }
    return nullptr;
}

int AllLevels(const Mission& mission)
{
    int sum = 0;
    for (const BaseWorkArea* area : production::WorkAreasOf(mission)) {
        sum += area->Level();
    }
    return sum;
}

BaseWorkArea* MostUseful(const Mission& mission, int levels = ManyLevels)
{
    BaseWorkArea* const slowest = Bottleneck(mission);
    return slowest ? slowest : RichestFloor(mission, levels);
}

/// For a player who hasn't found out what coins are for.
Routine PointAtMostUseful(Guide& guide, int levels, Guide::Condition isOver)
{
    if (BaseWorkArea* const area = MostUseful(core::Get<Mission>(), levels)) {
        const auto isHelped =
            InMission([area, levels](const Mission& mission) { return MostUseful(mission, levels) != area; });
        co_await LeadToTraining(guide, *area, {}, [=] { return isOver() || isHelped(); });
    }
}

bool IsVisitorHere()
{
    return !engine::ui::FindAll(Visitor.Path()).empty();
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

Routine HelpWithCoreLoop(Guide& guide)
{
    constexpr int hintsBeforeHand = 3;
    int hints = 0;
    int levels = 0; // of the whole hangar, when he was given the last one
    const auto needsHelp =
        InMission([](const Mission& mission) { return Bottleneck(mission) || RichestFloor(mission); });
    while (core::GameSession::Current()->Model().availableHangars.size() < 2) {
        constexpr int notice = 5;
        co_await Lasting([&] { return Guide::IsCalm() && needsHelp(); }, notice);
        const Mission& mission = core::Get<Mission>();
        const BaseWorkArea* area = MostUseful(mission);
        if (const ui::WorkAreaUI* button = area ? ButtonOf(*area) : nullptr) {
            co_await Wiggle(button->Owner().rect);
            const int now = AllLevels(mission);
            hints = now == levels ? hints + 1 : 0;
            levels = now;
        }
        if (hints == hintsBeforeHand) {
            hints = 0;
            co_await PointAtMostUseful(guide, ManyLevels, [] { return false; });
        }
    }
}

Routine SpendMeanwhile(Guide& guide, Guide::Condition isOver)
{
    constexpr int levels = 3;
    constexpr double notice = 8;
    while (!isOver()) {
        const double end = engine::Now() + notice;
        co_await Until{[&] { return isOver() || (engine::Now() > end && Guide::IsCalm()); }};
        if (!isOver()) {
            co_await PointAtMostUseful(guide, levels, isOver);
        }
    }
}

Routine HelpWithBottleneck(Guide& guide)
{
    constexpr int patience = 10;
    const auto byCarriers = IsHeldBackBy(Workstation::Deliverer);
    const auto byElevator = IsHeldBackBy(Workstation::Elevator);
    co_await Lasting([&] { return byCarriers() || byElevator(); }, patience);
    if (!KnowsBottlenecks(core::Get<Mission>())) {
        co_await PointAtBottleneck(guide, byCarriers() ? Workstation::Deliverer : Workstation::Elevator,
                                   "Main/tutorial_help_with_bottleneck_01");
    }
}

Routine HelpWithElevator(Guide& guide)
{
    co_await HelpTwice(guide, Workstation::Elevator, "Main/tutorial_help_with_elevator_bottleneck_01");
}

Routine HelpWithDeliverer(Guide& guide)
{
    co_await HelpTwice(guide, Workstation::Deliverer, "Main/tutorial_help_with_deliverer_bottleneck_01");
}

Routine HelpWithPayload(Guide& guide)
{
    constexpr int patience = 10;
    constexpr int lessons = 2; // in as many missions, the first one aside
    const auto isMissing = InMission([](const Mission& mission) {
        return IsPayloadOpen(mission) && mission.objectives->RocketBuild().IsComplete();
    });
    int told = -1; // after so many launches; he may spend the money again and again
    while (RocketsLaunched() <= lessons) {
        co_await Lasting(isMissing, patience);
        co_await Guide::Calm();
        // Who goes on training his crews never has enough for it.
        const bool isNew = std::exchange(told, RocketsLaunched()) != RocketsLaunched();
        co_await LeadToPayload(
            guide,
            {.saving = isNew && RocketsLaunched() < lessons ? "Main/tutorial_help_with_payload_01" : ""});
    }
}

Routine HelpWithLaunch(Guide& guide)
{
    if (KnowsLaunches()) {
        co_return;
    }
    constexpr int patience = 10;
    co_await Lasting(CanLaunch, patience);
    co_await LeadToLaunch(guide, "Main/tutorial_help_launch_01",
                          [isReady = InMission(IsReadyToLaunch)] { return !isReady(); });
}

Routine ShowFirstGems(Guide& guide)
{
    const auto hasSome = [] { return economy::Player::Current().adCurrencyWallet.TotalEarned() > 0; };
    while (!hasSome()) {
        co_await Seconds{1};
        // The first gift is free, but who would think of tapping a drone?
        if (Guide::IsCalm() && IsVisitorHere()) {
            co_await guide.Lead({.targets = {Gift, Visitor.When(Guide::IsCalm)},
                                 .term = "Main/tutorial_first_visitor_01",
                                 .told = 1},
                                [=] { return hasSome() || !IsVisitorHere(); });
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
    co_await Lasting(
        [&] {
            return RocketsLaunched() - guide.Substep() >= launchesWithout && Guide::IsCalm() && hasBegun() &&
                   hasBattery() &&
                   !core::Tutorial().InProgress(core::TutorialStepId::GearOfFortune); // one thing at a time
        },
        2);
    constexpr double patience = 20;
    const double end = engine::Now() + patience;
    *used = false;
    co_await guide.Lead({.targets = {UseBattery, Battery, BatteryDisplay},
                         .term = "Main/tutorial_batteries_unused_01",
                         .look = LookAtBatteries},
                        [=] { return *used || engine::Now() > end; });
}

} // namespace tutorial
