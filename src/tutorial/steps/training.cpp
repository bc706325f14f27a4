#include "tutorial/steps/training.h"

#include "boosts/incidents/incident_manager.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "engine/ui/inspect.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"
#include "screens/hangar/work_area_ui.h"
#include "screens/upgrade/upgrade_ui.h"
#include "tutorial/steps/hangar.h"
#include "ui/hud/persistent_ui.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <utility>

namespace tutorial {

using core::Workstation;
using engine::Routine;
using engine::Until;
using production::BaseWorkArea;
using production::Mission;

namespace {

const Spot Crew("WorkAreaUI[{}]/Unlocked");
const Spot OnlyCrew("WorkAreaUI/Unlocked");
const Spot Upgrade("UpgradePanel/Buy");
const Spot CloseUpgrade("UpgradePanel/Close");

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
        co_await Guide::Lasting(IsHeldBackBy(station), patience);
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
        co_await Guide::Lasting([&] { return Guide::IsCalm() && needsHelp(); }, notice);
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
    co_await Guide::Lasting([&] { return byCarriers() || byElevator(); }, patience);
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

} // namespace tutorial
