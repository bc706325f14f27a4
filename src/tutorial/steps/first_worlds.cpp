#include "tutorial/steps/first_worlds.h"

#include "boosts/gifts/gift_manager.h"
#include "boosts/income_boost_manager.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/balance/balance_of.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "production/crews/work_areas.h"
#include "production/leaders/leader_manager.h"
#include "production/mission/mission.h"
#include "screens/boost_hub/boost_cards.h"
#include "screens/boost_hub/income_boost_floor.h"
#include "screens/loot_box/loot_box_manager.h"
#include "screens/review/review_prompt.h"
#include "screens/universe_map/universe_map.h"
#include "tutorial/steps/first_flight.h"
#include "tutorial/steps/hangar.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/hud/persistent_ui.h"

#include <fmt/format.h>

#include <algorithm>

namespace tutorial {

using engine::Routine;
using engine::Until;
using production::Mission;

namespace {

const Spot AssignLeader("SelectedCard/Assign");
const Spot UnlockLeader("SelectedCard/Unlock");
const Spot LeaderCard("LeadersPage/{}");
const Spot ReadyLeader("ReadySign/ReadyToJoin");
const Spot Leaders("Footer/Leaders/Tab");
const Spot LeaveLeaders("Footer/Leaders/Return");
const Spot BoostOfLeader("LeaderBoost/Boost");
const Spot Present("Calendar/Days/{}");
const Spot Presents("ShopUI/DailyRewardsTab");
const Spot Shop("Footer/Shop/Tab");
const Spot Battery("battery");
const Spot BatteryDisplay("boost_panel");
const Spot CloseBatteries("boost_hub/Close");
const Spot EnterHangar("{}/Enter");
const Spot BuyHangar("{}/Buy");
const Spot Map("Footer/Map/Tab");
const Spot LeavePrizes("EndGame/Continue");

bool LeadsSomewhere(ui::CommandTableTab& (ui::CommandTableUI::*tab)() const)
{
    const auto* table = ui::PersistentUI::Current()->Find<ui::CommandTableUI>();
    return !(table->*tab)().Locked();
}

/// Ends when the launch's chest has come so far.
Routine OpenChest(engine::Event<>& moment)
{
    const auto isAtEnd = InMission([](const Mission& mission) {
        return mission.objectives->IsIn(core::ObjectiveStateEnum::MissionEndObjectiveState);
    });
    bool hasCome = false;
    const auto listening = moment.Subscribe([&] { hasCome = isAtEnd(); });
    co_await Until{[&] { return hasCome; }};
}

bool IsChestGone()
{
    return !ui::LootBoxManager::IsOpen();
}

/// Who joins the player first; with the cards that he still lacks.
std::string FirstLeader()
{
    const auto& leaders = core::Get<production::SuperWorkerManager>();
    for (const auto& [id, leader] : leaders.AllSuperWorkers()) {
        if (leader->IsUnlocked()) {
            return id;
        }
    }
    std::string first(economy::ItemIds::TutorialSuperWorker);
    economy::Inventory& inventory = economy::Player::Current().inventory;
    if (!leaders.GetSuperWorker(first)) {
        inventory.Add(first);
    }
    const auto leader = leaders.GetSuperWorker(first);
    if (const int missing = leader->GoalCardAmount() - leader->CurrentCardAmount(); missing > 0) {
        inventory.Add(first, missing);
    }
    return first;
}

} // namespace

Routine MarvelAtChest(Guide& guide)
{
    co_await OpenChest(ui::LootBoxManager::OnSceneStart());
    co_await guide.Remark(
        {.term = "Main/tutorial_new_leader_unlocked_01", .needless = IsChestGone, .overChest = true});
}

Routine MeetLeader(Guide& guide)
{
    if (!LeadsSomewhere(&ui::CommandTableUI::CollectionCenterTab) || RocketsLaunched() > 2) {
        co_return; // his leaders can wait, what the next rockets bring can't
    }
    const auto hasLeader =
        InMission([](const Mission& mission) { return !mission.info->SuperWorker().IsDefault(); });
    if (!hasLeader()) {
        co_await guide.Say("Main/tutorial_new_leader_unlocked_02", "happy");
        const std::string first = FirstLeader();
        const std::vector<Spot> way{AssignLeader, UnlockLeader, LeaderCard.For(first), ReadyLeader, Leaders};
        const auto leader = core::Get<production::SuperWorkerManager>().GetSuperWorker(first);
        co_await guide.Lead({.targets = way}, [&] { return leader->IsUnlocked() || hasLeader(); });
        co_await guide.Lead({.targets = way, .term = "Main/tutorial_new_leader_unlocked_03"}, hasLeader);
    }
    const auto hasBoosted = InMission([](const Mission& mission) {
        auto& boost = mission.info->SuperWorker().BoostManager();
        return boost.BoostActive() || !boost.BoostAvailable();
    });
    if (!hasBoosted()) {
        co_await guide.Lead({.targets = {LeaveLeaders}}, Guide::IsCalm);
        co_await guide.Say("Main/tutorial_new_leader_unlocked_04", "happy");
        co_await guide.Lead({.targets = {BoostOfLeader, LeaveLeaders},
                             .look = [] { LookAt(*core::Get<Mission>().deliverer); }},
                            hasBoosted);
        if (auto& boost = core::Get<Mission>().info->SuperWorker().BoostManager(); boost.BoostActive()) {
            boost.SetRemainingDuration(boost.Duration());
        }
        // He shall see how it ends, too.
        co_await Until{InMission([](const Mission& mission) {
            return !mission.info->SuperWorker().BoostManager().BoostActive();
        })};
        co_await guide.Remark({.term = "Main/tutorial_new_leader_unlocked_05"});
    }
}

Routine PromiseMore(Guide& guide)
{
    if (RocketsLaunched() != 2) {
        co_return;
    }
    co_await Guide::Calm();
    // The shop has just opened, and nobody would look for presents there.
    constexpr double patience = 20;
    const double end = engine::Now() + patience;
    economy::Rewards& rewards = economy::Player::Current().rewards;
    const std::string today = fmt::format("Day{}", rewards.CurrentDailyRewardIndex() + 1);
    // Once he is on his way there, it takes as long as it takes.
    co_await guide.Lead(
        {.targets = {Present.For(today), Presents, Shop}, .term = "Main/tutorial_daily_present_01"},
        [&rewards, end] { return !rewards.IsRewardAvailable() || (engine::Now() > end && Guide::IsCalm()); });
    co_await LeadBack(guide, &ui::CommandTableUI::ShopTab, "Shop");
    co_await Guide::Calm();
    co_await guide.Remark({.term = "Main/tutorial_one_more_launch_01", .fits = Guide::IsCalm});
}

Routine MarvelAtBattery(Guide& guide)
{
    co_await OpenChest(ui::LootBoxManager::OnPrizeOverview());
    co_await guide.SayHere("Main/tutorial_use_battery_01", "happy");
}

Routine UseBattery(Guide& guide)
{
    const auto& inventory = economy::Player::Current().inventory;
    const auto& boosts = core::Get<boosts::IncomeBoostManager>();
    const auto isDone = [&] {
        return boosts.HasTimedBoost() || inventory.ItemsOf(economy::ItemClass::IncomeBoost).empty();
    };
    // The display on the tower comes with this step.
    const Mission& mission = core::Get<Mission>();
    mission.Owner().Find<ui::IncomeBoostFloor>()->Setup();
    co_await Guide::Calm(); // a game that was left over the chest has yet to open it
    if (isDone() || RocketsLaunched() > 3) {
        co_return;
    }
    const engine::Lock question = ui::BatteryCollectionEntryUI::withoutQuestion.Hold();
    co_await guide.Lead({.targets = {Battery, BatteryDisplay.When(Guide::IsCalm)},
                         .term = "Main/tutorial_use_battery_02",
                         .look = LookAtBatteries},
                        isDone);
    co_await guide.Lead({.targets = {CloseBatteries}}, Guide::IsCalm);
}

Routine MarvelAtPrizes(Guide& guide)
{
    while (!IsSeen(LeavePrizes)) {
        co_await engine::Seconds{0.25};
    }
    co_await guide.Remark({.term = "Main/tutorial_new_planet_unlock_01",
                           .needless = ui::LootBoxManager::IsOpen,
                           .overChest = true});
}

Routine OpenSecondHangar(Guide& guide)
{
    const core::GameSession& session = *core::GameSession::Current();
    const core::HangarId moon = core::HangarId::SecondHangar;
    const auto isOpen = [&] { return std::ranges::count(session.Model().availableHangars, moon) > 0; };
    const auto isThere = [&] { return session.Model().currentHangar != core::HangarId::FirstHangar; };
    if (!LeadsSomewhere(&ui::CommandTableUI::UniverseMapTab) || isThere()) {
        co_return;
    }
    enum { Paid = 1, PaidByPlayer };
    const auto price = economy::BalanceOf(core::HangarId::FirstHangar).GetHangarBalance(moon)->unlockCost;
    const auto pay = [&] {
        if (guide.Substep() < Paid && core::Get<Mission>().wallet->CanSpend(price)) {
            guide.Substep() = PaidByPlayer;
        }
        TopUp(guide, price, Paid);
    };
    if (RocketsLaunched() > 4) { // seasons and others wait for the end of the guide
        if (!isOpen()) {
            pay();
        }
        co_return;
    }
    auto& map = core::Get<ui::UniverseMap>();
    const auto isWorthIt = [&, canPay = InMission([price](const Mission& mission) {
                                   return mission.wallet->CanSpend(price);
                               })] { return isOpen() || canPay(); };
    if (!isOpen()) {
        co_await guide.Say("Main/tutorial_new_planet_unlock_02", "happy");
    }
    if (!isOpen()) {
        const engine::Lock alone = core::Get<boosts::GiftManager>().locks.Hold();
        // Where it is for sale: in the hangar, the money would go to the crews.
        co_await guide.Lead({.targets = {Map}},
                            [&] { return map.IsOpen() || isOpen() || guide.Substep() >= Paid; });
        if (map.IsOpen()) {
            co_await ShowWayTo(moon);
        }
        pay();
    }
    if (!isOpen()) {
        co_await guide.Lead({.targets = {BuyHangar.For(moon.ToString()), Map.When(isWorthIt)}}, isOpen);
        const auto& prizes = ui::FeedbackManager::Current()->ItemEarned();
        co_await Guide::Lasting([&] { return !map.IsCinematicRunning() && !prizes.IsOpen(); }, 1);
        if (!isThere()) {
            co_await guide.SayHere(guide.Substep() == PaidByPlayer ? "Main/tutorial_new_planet_paid_01"
                                                                   : "Main/tutorial_new_planet_unlock_03",
                                   "happy");
        }
    }
    co_await guide.Lead({.targets = {EnterHangar.For(moon.ToString()), Map}}, isThere);
    ui::ReviewPrompt::ForceAsk(ui::ReviewSource::Tutorial);
}

} // namespace tutorial
