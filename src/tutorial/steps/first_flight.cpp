#include "tutorial/steps/first_flight.h"

#include "core/by_type.h"
#include "core/tutorial_progress.h"
#include "economy/balance/balance_database.h"
#include "economy/currency/wallet.h"
#include "economy/remote_settings.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"
#include "screens/hangar/payload_ui.h"
#include "screens/hangar/work_area_ui.h"
#include "screens/settings/privacy_consent_ui.h"
#include "screens/universe_map/galaxy/galaxy.h"
#include "screens/universe_map/universe_map.h"
#include "screens/universe_map/universe_ui.h"
#include "screens/universe_map/unlock_cinematic.h"
#include "screens/upgrade/upgrade_ui.h"
#include "services/consent/app_tracking_transparency_model.h"
#include "services/remote_config/remote_config_manager.h"
#include "tutorial/analytics.h"
#include "tutorial/steps/hangar.h"
#include "tutorial/steps/training.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/persistent_ui.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace tutorial {

using core::TutorialStepId;
using engine::Routine;
using engine::Until;
using foundation::Number;
using production::BaseWorkArea;
using production::Mission;

namespace {

const Spot HireButton("WorkAreaUI/Locked");
const Spot BuyHangar("{}/Buy");
const Spot EnterNewHangar("{}/Enter");
const Spot EnterHangar("{}/Unlocked");
const Spot BuildGoal("TechGoal");
const Spot Upgrade("UpgradePanel/Buy");
const Spot CloseUpgrade("UpgradePanel/Close");
const Spot Crew("WorkAreaUI[{}]/Unlocked");
const Spot AnyCrew("WorkAreaUI/Unlocked");
const Spot LeaveMap("Footer/Map/Return");

using ChooseArea = BaseWorkArea* (*)(const Mission&);

BaseWorkArea* Deliverer(const Mission& mission)
{
    return mission.deliverer.Get();
}
BaseWorkArea* Elevator(const Mission& mission)
{
    return mission.elevator.Get();
}
BaseWorkArea* FirstFloor(const Mission& mission)
{
    return mission.engineers.front().Get();
}

using Areas = std::vector<BaseWorkArea*>;

/// Leaves only the buttons of these.
std::vector<engine::Lock> HideAllBut(const Mission& mission, const Areas& shown)
{
    std::vector<engine::Lock> hidden;
    for (const BaseWorkArea* area : production::WorkAreasOf(mission)) {
        ui::WorkAreaUI* button = ButtonOf(*area);
        if (button && std::ranges::count(shown, area) == 0) {
            hidden.push_back(button->hidden.Hold());
        }
    }
    return hidden;
}

ui::Planet& FirstPlanet()
{
    return *core::Get<ui::UniverseMap>().Galaxy().GetPlanet(core::HangarId::FirstHangar);
}

/// It is his in any case, so no game is ever without a place. Here he learns how the others are bought.
Routine BuyFirstHangar(Guide& guide)
{
    constexpr int given = 1;
    constexpr int bought = 2;
    if (guide.Substep() >= bought) {
        co_return;
    }
    auto& map = core::Get<ui::UniverseMap>();
    const core::HangarId first = core::HangarId::FirstHangar;
    engine::Lock terms = ui::PrivacyConsentUI::Show();
    const engine::Lock asleep = FirstPlanet().locks.Hold();
    const engine::Lock backKey = ui::CloseableUIManager::Current()->backKeyLocks.Hold(); // back to where?
    FirstPlanet().ForceState(progression::HangarState::Locked);
    economy::NumberWallet& wallet = *core::Get<Mission>().wallet;
    const Number price = progression::Places().GetHangarBalance(first)->unlockCost;
    TopUp(guide, wallet.Current() + price, given); // what he has is for his crews
    bool isBought = false;
    const auto buying = map.Screen().GetCard(first)->MainButton().OnClick.Subscribe(
        [&] { isBought = isBought || wallet.Spend(price); });
    co_await guide.Lead({.targets = {BuyHangar.For(first.ToString())}},
                        [&] { return isBought || !map.IsOpen(); });
    guide.Substep() = bought;
    terms.End();
    if (isBought) {
        co_await map.PlayUnlock(first);
    }
}

/// The crew shows what it does before the next one can be hired. Meanwhile he tells why that one is needed.
Routine Hire(Guide& guide, ChooseArea choose, std::string next)
{
    const auto isHired = InMission([choose](const Mission& mission) { return !choose(mission)->IsLocked(); });
    if (isHired()) {
        co_return;
    }
    co_await guide.Lead(
        {.targets = {HireButton}, .look = [choose] { LookAt(*choose(core::Get<Mission>())); }}, isHired);
    BaseWorkArea& area = *choose(core::Get<Mission>());
    Stock(area);
    int rounds = 0;
    const auto counting = area.OnWorkCycleCompleted.Subscribe([&rounds] { ++rounds; });
    const auto isSeen = [&rounds,
                         enough = economy::RemoteSettings::Tutorial::TutorialWorkCycleCount.Value()] {
        return rounds >= enough;
    };
    co_await guide.Remark({.term = std::move(next), .needless = isSeen});
    co_await Until{isSeen};
}

/// Before that, there is nothing to save for.
bool IsPayloadDue(const Mission& mission)
{
    constexpr float share = 0.5f;
    return mission.objectives->RocketBuild().CompletionRatio() >= share || CanPayPayload(mission);
}

} // namespace

Routine ShowButtonsOneByOne(Guide&)
{
    if (RocketsLaunched() > 0) {
        co_return;
    }
    const Mission& mission = core::Get<Mission>();
    auto* payloadButton = mission.Owner().Find<ui::PayloadUI>();
    engine::Lock payload = payloadButton ? payloadButton->hidden.Hold() : engine::Lock();
    std::vector<engine::Lock> hidden;
    static constexpr std::pair<TutorialStepId, ChooseArea> hires[] = {
        {TutorialStepId::HireDeliverer, Deliverer},
        {TutorialStepId::HireElevator, Elevator},
        {TutorialStepId::HireEngineer, FirstFloor}};
    for (const auto& [step, next] : hires) {
        if (next(mission)->IsLocked()) {
            hidden = HideAllBut(mission, {});
            co_await Until{[step] { return core::Tutorial().WasStepTriggered(step); }};
            hidden = HideAllBut(mission, {next(mission)});
            co_await Until{InMission([next](const Mission& running) { return !next(running)->IsLocked(); })};
        }
    }
    // The others keep up with the engineers until then.
    constexpr int enough = 10;
    const auto isTrained =
        InMission([](const Mission& running) { return FirstFloor(running)->Level() >= enough; });
    const auto isPayloadDue = InMission(IsPayloadDue);
    hidden = HideAllBut(mission, {FirstFloor(mission)});
    while (!hidden.empty() || payload) {
        co_await Until{[&] { return (!hidden.empty() && isTrained()) || (payload && isPayloadDue()); }};
        if (isTrained()) {
            hidden.clear();
        }
        if (isPayloadDue()) {
            payload.End();
        }
    }
}

Routine GreetPlayer(Guide& guide)
{
    // Over the map, where a new game begins. There is nothing to choose yet.
    const engine::Lock cards = core::Get<ui::UniverseMap>().Screen().HideCards();
    FirstPlanet().ForceState(progression::HangarState::Locked);
    auto& consent = core::Get<services::AppTrackingTransparencyModel>();
    consent.Initialize();
    co_await Until{[&consent] { return consent.IsConsentDefined(); }};
    const engine::Lock terms = ui::PrivacyConsentUI::Show();
    co_await guide.SayHere("Main/tutorial_greet_player_galaxy_01", "happy",
                           "Main/tutorial_companion_name_01"); // they haven't met yet
}

Routine EnterFirstHangar(Guide& guide)
{
    auto& map = core::Get<ui::UniverseMap>();
    const engine::Lock next = map.Screen().GetCard(core::HangarId::SecondHangar)->hidden.Hold();
    co_await BuyFirstHangar(guide);
    const std::string first = core::HangarId(core::HangarId::FirstHangar).ToString();
    co_await guide.Lead({.targets = {EnterNewHangar.For(first), EnterHangar.For(first)}},
                        [&map] { return !map.IsOpen(); });
}

Routine HireDeliverer(Guide& guide)
{
    const auto isHired = InMission([](const Mission& mission) { return !mission.deliverer->IsLocked(); });
    if (!isHired()) {
        co_await guide.Say("Main/tutorial_hire_deliverer_01");
    }
    co_await Hire(guide, Deliverer, "Main/tutorial_hire_elevator_01");
}

Routine HireElevator(Guide& guide)
{
    const engine::Lock wayOfTheGoods = core::Get<Mission>().elevator->firstFloorServed.Hold();
    co_await Hire(guide, Elevator, "Main/tutorial_hire_engineer_01");
}

Routine HireEngineer(Guide& guide)
{
    co_await Hire(guide, FirstFloor, "Main/tutorial_rocket_build_goal_01");
    const auto* remote = core::Find<services::RemoteConfigManager>();
    if (remote && remote->FetchSuccessfulDuringThisSession()) {
        Analytics::TutorialABReady(); // from here on, games can differ by their remote values
    }
}

Routine ShowBuildGoal(Guide& guide)
{
    // Once something can be seen in the bar.
    const auto hasBegun = InMission(
        [](const Mission& mission) { return mission.objectives->RocketBuild().CompletionRatio() > 0; });
    co_await Until{hasBegun};
    co_await guide.Say("Main/tutorial_rocket_build_goal_02", "pointing", BuildGoal);
}

Routine UpgradePlatform(Guide& guide)
{
    const auto isClosed = [] { return !ui::PersistentUI::Current()->Find<ui::UpgradeUI>()->IsOpen(); };
    // Until the money runs out, or he has had enough.
    const auto isTrained = InMission([isClosed](const Mission& mission) {
        BaseWorkArea& floor = *FirstFloor(mission);
        return floor.Level() > 1 && (isClosed() || floor.MaxUpgradeAmount() == 0);
    });
    if (!isTrained()) {
        constexpr int given = 3;
        TopUp(guide, FirstFloor(core::Get<Mission>())->GetUpgradeCost(given));
        co_await guide.Lead({.targets = {Upgrade, Crew.For(3), AnyCrew},
                             .term = "Main/tutorial_upgrade_platform_01",
                             .look = [] { LookAt(*FirstFloor(core::Get<Mission>())); }},
                            isTrained);
    }
    // He may go on buying for as long as he likes; the hand only shows the way out.
    if (!isClosed()) {
        constexpr double pause = 5;
        co_await engine::Seconds{pause};
        co_await guide.Lead({.targets = {CloseUpgrade}}, isClosed);
    }
}

Routine BuyPayload(Guide& guide)
{
    const auto isBought = InMission([](const Mission& mission) { return !IsPayloadOpen(mission); });
    const auto isMissing = InMission([](const Mission& mission) {
        return CanPayPayload(mission) || mission.objectives->RocketBuild().IsComplete();
    });
    // Most go on training their crews, and need more than one reminder: from the second on, by the hand
    // alone.
    std::string term = "Main/tutorial_buy_payload_01";
    for (Guide::Condition isDue = InMission(IsPayloadDue); !isBought(); isDue = isMissing) {
        co_await Until{[&] { return isBought() || (isDue() && Guide::IsCalm()); }};
        co_await LeadToPayload(guide, std::exchange(term, {}));
    }
}

Routine LaunchFirstRocket(Guide& guide)
{
    const auto isAway =
        [isEnd = InMission([](const Mission& mission) {
             return mission.objectives->IsIn(core::ObjectiveStateEnum::MissionEndObjectiveState);
         })] { return RocketsLaunched() > 0 || isEnd(); };
    co_await SpendMeanwhile(guide, [&] { return isAway() || CanLaunch(); });
    co_await LeadToLaunch(guide, "Main/tutorial_launch_first_rocket_01", isAway);
}

Routine ShowWayTo(core::HangarId place)
{
    auto& map = core::Get<ui::UniverseMap>();
    const auto placeOf = [&map](core::HangarId hangar) {
        return glm::vec2(map.Galaxy().GetPlanet(hangar)->Owner().Position());
    };
    ui::PlaySound(ui::Sound::TinyRocket);
    co_await map.Start(
        ui::LeadTheWay(map.Galaxy().Owner(), placeOf(core::HangarId::FirstHangar), placeOf(place)));
}

Routine ShowProgress(Guide& guide)
{
    if (RocketsLaunched() > 1) {
        co_return; // he had other plans, and there is more to show him
    }
    auto& map = core::Get<ui::UniverseMap>();
    if (!map.IsOpen()) {
        co_await guide.Say("Main/tutorial_first_planet_progress_01", "happy");
        map.Open();
    }
    engine::Lock news = ui::PersistentUI::Current()->HoldNews(); // they would lie on what he discovers
    constexpr double aLook = 0.8;
    co_await engine::Seconds{aLook};
    co_await map.Galaxy().TutorialNebula().Dissolve();
    co_await ShowWayTo(core::HangarId::SecondHangar);
    news.End();
    const auto hasLeft = [&map] { return !map.IsOpen(); };
    const std::string moral = "Main/tutorial_first_planet_progress_02";
    co_await (hasLeft() ? guide.Say(moral, "happy") : guide.SayHere(moral, "happy"));
    co_await guide.Lead({.targets = {LeaveMap}}, hasLeft);
}

Routine OpenNextFloor(Guide& guide)
{
    if (RocketsLaunched() > 2) {
        co_return;
    }
    const auto isOpen = InMission([](const Mission& mission) {
        return std::ranges::count_if(mission.engineers,
                                     [](const auto& floor) { return !floor->IsLocked(); }) > 1;
    });
    const auto canPay = InMission([](const Mission& mission) {
        const auto locked =
            std::ranges::find_if(mission.engineers, [](const auto& floor) { return floor->IsLocked(); });
        return locked == mission.engineers.end() || mission.wallet->CanSpend((*locked)->UnlockCost());
    });
    co_await Until{[&] { return isOpen() || (canPay() && Guide::IsCalm()); }};
    co_await guide.Lead({.targets = {HireButton},
                         .term = "Main/tutorial_new_platform_01",
                         .look =
                             [] {
                                 for (const auto& floor : core::Get<Mission>().engineers) {
                                     if (floor->IsLocked()) {
                                         return LookAt(*floor);
                                     }
                                 }
                             }},
                        isOpen);
}

} // namespace tutorial
