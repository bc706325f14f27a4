/*
 * Plays through the life of daily missions in a running game: how slots fill, how deeds add
 * progress, and how missions are claimed, swapped or replaced when they are broken. The Missions
 * fixture loads the game and keeps pointers to the manager and to the saved mission data, so a
 * case can write a state straight into the save and then watch what Visit, Fill, Claim or Replace
 * make of it. Clock cases move time with the game's own "away" and "advance" commands.
 */
#include "boosts/actors/instant_boost_manager.h"
#include "core/save/analytics_model.h"
#include "core/save/persistence.h"
#include "core/save/player_model.h"
#include "core/save/save_folder.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "economy/tables/database_assets.h"
#include "engine/scene/now.h"
#include "game/running_game.h"
#include "progression/missions/daily_mission_manager.h"

#include <doctest/doctest.h>

#include <set>

using namespace progression;
using economy::Player;
using engine::TimeSpan;

namespace {

// Starts a fresh game for a case and gives access to its missions from both sides, the manager and
// the save. The pointers are set after Load, because they lead into the loaded session.
struct Missions {
    Missions()
    {
        game.Load();
        missions = &core::Get<DailyMissionManager>();
        saved = &core::Persistence::GetPlayer().missions;
    }
    // One mission of that kind, and nothing else.
    core::DefinedDailyMission& Only(const char* kind, int objective, int progress = 0) const
    {
        auto mission = std::make_shared<core::DefinedDailyMission>();
        mission->missionId = kind;
        mission->objective = objective;
        mission->progress = progress;
        mission->hardCurrencyReward = 7;
        // The visit is recorded by hand, so progress and claims work without a call to Visit,
        // which would fill the slots with other missions.
        saved->hasVisitedMissionCenter = true;
        // The save takes over ownership of the mission. The returned reference is good until the
        // list is replaced, which the next call to Only does.
        saved->dailyMissions = {mission};
        return *mission;
    }
    static int Cash() { return Player::Current().hardCurrencyWallet.Current(); }

    // Members are built in this order and destroyed in reverse, so the folder is there before the
    // game opens it and outlasts the game.
    SaveFolder folder;
    RunningGame game{folder.path};
    DailyMissionManager* missions = nullptr;
    core::PlayerMissionsModel* saved = nullptr;
};

} // namespace

TEST_CASE_FIXTURE(Missions, "Claimed missions pay once, and new ones come four hours apart")
{
    CHECK(missions->Missions().empty());
    missions->Visit();
    REQUIRE(missions->Missions().size() == 3);
    std::set<std::string> numbers;
    for (const auto& mission : missions->Missions()) {
        // Missions offered together have to differ in their number, so a repeated one would make
        // the set smaller than three.
        numbers.insert(FindDailyMission(mission->missionId)->missionNumber);
        CHECK(mission->objective > 0);
    }
    CHECK(numbers.size() == 3);

    // Starting two short of a chest puts the limit in the middle of the loop: the first claim must
    // not bring the loot box, the second must.
    saved->completedMissionCount = DailyMissionManager::MissionsPerChest() - 2;
    const std::string unfinished = missions->Missions()[0]->missionInstanceId;
    CHECK_FALSE(missions->Claim(unfinished));
    // A copy, because Claim takes missions out of the manager's list while the loop runs.
    const MissionList all = missions->Missions();
    for (const auto& mission : all) {
        mission->progress = mission->objective;
        // Without other rewards the payment is exactly the 10 set below, which makes the balance
        // easy to check.
        mission->rewardIds.clear();
        mission->hardCurrencyReward = 10;
        const int before = Cash();
        CHECK(missions->Claim(mission->missionInstanceId));
        CHECK_FALSE(missions->Claim(mission->missionInstanceId));
        CHECK(Cash() == before + 10);
        CHECK(Player::Current().inventory.HasItem(economy::ItemIds::SuperMissionLootBox) ==
              (missions->Completed() >= DailyMissionManager::MissionsPerChest()));
    }
    const auto now = engine::UtcNow();
    CHECK(missions->Missions().empty());
    // The waits line up one behind the other. Three claims at the same moment give 4, 8 and 12
    // hours, not three times 4.
    CHECK(missions->SlotEnds() == std::vector{now.AddHours(4), now.AddHours(8), now.AddHours(12)});
    // 14400 seconds are the four hours of the first slot; the other two go on waiting.
    game.Command("away 14400");
    game.Command("advance 2");
    CHECK(missions->Missions().size() == 1);
    CHECK(missions->SlotEnds().size() == 2);

    Only("25", 10, 10);
    saved->dailyMissionsCooldownDates = {engine::UtcNow(), engine::UtcNow()}; // at this very moment
    // A wait that ends exactly now counts as over. The claimed slot begins its own wait, and the
    // other two are filled, which makes 2 missions.
    CHECK(missions->Claim(missions->Missions()[0]->missionInstanceId));
    CHECK(missions->Missions().size() == 2);
}

TEST_CASE_FIXTURE(Missions, "A clock that was set forward and back neither blocks slots nor the free swap")
{
    const auto now = engine::UtcNow();
    saved->hasVisitedMissionCenter = true;
    // Two waits lie further ahead than the rules could ever have put them, and one is over. Fill
    // pulls the first two back to 4 and 8 hours and gives the third slot a mission.
    saved->dailyMissionsCooldownDates = {now.AddDays(200), now.AddDays(100), now};
    saved->dailyMissionFreeReplaceDate = now.AddDays(100);
    missions->Fill();
    CHECK(missions->SlotEnds() == std::vector{now.AddHours(4), now.AddHours(8)});
    CHECK(missions->Missions().size() == 1);
    // The date 100 days ahead is pulled back as well: the swap still costs 5 today, but is free
    // again one day later.
    CHECK(missions->ReplaceCost() == 5);
    game.Command("away 86400");
    CHECK(missions->ReplaceCost() == 0);

    // The same while the game stays open and every slot is taken.
    saved->dailyMissionsCooldownDates.clear();
    missions->Fill();
    // One day has passed since now was read, so this date is still far in the future. With every
    // slot taken Visit has none to fill, yet it must correct the date.
    saved->dailyMissionFreeReplaceDate = now.AddDays(100);
    missions->Visit();
    game.Command("away 86400");
    CHECK(missions->ReplaceCost() == 0);
}

TEST_CASE_FIXTURE(Missions, "A mission is swapped for the price that was named, or not at all")
{
    missions->Visit();
    const auto old = missions->Missions()[1];
    CHECK(missions->ReplaceCost() == 0);
    // Replace is given the price that the player was shown. The first swap is free, and the new
    // mission takes the same place in the list.
    REQUIRE(missions->Replace(old->missionInstanceId, 0));
    CHECK(missions->Find(old->missionInstanceId) == nullptr);
    const auto next = missions->Missions()[1];
    for (const std::size_t other : {0, 2}) {
        CHECK(FindDailyMission(missions->Missions()[other]->missionId)->missionNumber !=
              FindDailyMission(next->missionId)->missionNumber);
    }

    const int price = missions->ReplaceCost();
    // With an empty wallet the swap has to fail as a whole: no payment, and the same mission
    // object still in its place.
    Player::Current().hardCurrencyWallet.Spend(Cash());
    CHECK_FALSE(missions->Replace(next->missionInstanceId, price));
    CHECK(missions->Missions()[1] == next);
    // Now the price could be paid, but the mission is finished. The swap is refused and the money
    // stays, so a reward that is due isn't thrown away.
    Player::Current().hardCurrencyWallet.Earn(price, economy::CurrencyEarnSource::Other);
    next->progress = next->objective; // while the question was open
    CHECK_FALSE(missions->Replace(next->missionInstanceId, price));
    CHECK(Cash() == price);
}

TEST_CASE_FIXTURE(Missions, "Progress counts what the mission asks for, up to its goal")
{
    Deeds& deeds = core::Get<Deeds>();
    int steps = 0;
    missions->OnProgress.Always([&](const core::DefinedDailyMission&, int) { ++steps; });
    // Finds the id of the first mission in the table with that number, or an empty string if there
    // is none.
    const auto row = [](std::string_view number) {
        for (const DailyMission& each : economy::JsonDatabase<DailyMissionTable>().missions) {
            if (each.missionNumber == number) {
                return each.id;
            }
        }
        return std::string();
    };
    const core::DefinedDailyMission& elevator = Only(row("mission_10").c_str(), 10, 2);
    deeds.OnDone(Deed::UpgradeFloor, 5);
    CHECK(elevator.progress == 2);
    deeds.OnDone(Deed::UpgradeElevator, 50);
    // 2 + 50 is cut off at the goal of 10.
    CHECK(elevator.progress == 10);
    deeds.OnDone(Deed::UpgradeElevator, 1);
    // The event came once for the whole leap. Neither the floor upgrade, which doesn't count here,
    // nor the upgrade after the goal raised it.
    CHECK(steps == 1);
    const core::DefinedDailyMission& any = Only(row("mission_22").c_str(), 100);
    deeds.OnDone(Deed::UpgradeFloor, 5);
    deeds.OnDone(Deed::UpgradeDeliverer, 5);
    // This mission takes upgrades of either kind: 5 + 5 = 10.
    CHECK(any.progress == 10);

    const core::DefinedDailyMission& batteries = Only(row("mission_20").c_str(), 5);
    economy::Inventory& inventory = Player::Current().inventory;
    CHECK(inventory.ApplyIncomeBoost(inventory.Add("boost_income_local_00")));
    core::Get<boosts::InstantBoostManager>().ApplyBoost(); // the dog brings none
    CHECK(batteries.progress == 1);
}

TEST_CASE_FIXTURE(Missions, "A mission that the game has lost makes room for another and harms none")
{
    Only("25", 10, 4);
    auto lost = std::make_shared<core::DefinedDailyMission>();
    lost->missionId = "gone";
    // Put in front, so that the deed and Fill meet the unknown id before they come to the good
    // mission.
    saved->dailyMissions.insert(saved->dailyMissions.begin(), lost);
    core::Get<Deeds>().OnDone(Deed::LaunchRocket, 1);
    missions->Fill();
    // The lost one is dropped and two are added to the one that is left. That one moves to the
    // front and keeps its progress.
    CHECK(missions->Missions().size() == 3);
    CHECK(missions->Missions()[0]->progress >= 4);

    // The same for what it was to pay.
    const auto& mission = missions->Missions()[0];
    mission->progress = mission->objective;
    mission->hardCurrencyReward = 0;
    mission->rewardIds = {"gone"};
    const int before = Cash();
    // Neither an amount nor a known reward is left, yet the claim succeeds and must pay something
    // in their place.
    CHECK(missions->Claim(mission->missionInstanceId));
    CHECK(Cash() > before);
}

TEST_CASE("Each mission has an id of its own, by which saves find it")
{
    std::set<std::string> ids;
    for (const DailyMission& mission : economy::JsonDatabase<DailyMissionTable>().missions) {
        CAPTURE(mission.id);
        // The second member of the result is false when the id was in the set already.
        CHECK(ids.insert(mission.id).second);
    }
}

TEST_CASE_FIXTURE(Missions, "A mission asks for any amount of its range, its ends included")
{
    const DailyMission& kind = *FindDailyMission("33");
    std::set<int> asked;
    // The amounts are drawn at random, so it takes many draws for both ends to turn up. The count
    // of different values then shows that none between them is left out.
    for (int i = 0; i < 2000; ++i) {
        asked.insert(MakeMission(kind)->objective);
    }
    CHECK(*asked.begin() == kind.minObjectiveRange);
    CHECK(*asked.rbegin() == kind.maxObjectiveRange);
    CHECK(static_cast<int>(asked.size()) == kind.maxObjectiveRange - kind.minObjectiveRange + 1);
}

TEST_CASE_FIXTURE(Missions, "The guide brings missions of its own, once, and leaves them to the player")
{
    // Stands in for the tutorial and gives the same answer for any step, so one flag moves the
    // game from guided to unguided.
    struct Guide : core::TutorialProgress {
        bool IsStepComplete(core::TutorialStepId) const override { return done; }
        bool done = false;
    } guide;
    core::GameSession::Current()->Put<core::TutorialProgress>(&guide);
    missions->Visit();
    // The copy shares ownership of the missions, so they can still be compared after a claim has
    // taken one out of the manager's list.
    const MissionList first = missions->Missions();
    REQUIRE(first.size() == 3);
    CHECK(first[0]->missionId == "92");
    first[0]->progress = first[0]->objective;
    // Filling again must not bring the guide's missions a second time, nor drop the one that is
    // finished.
    missions->Fill();
    CHECK(missions->Missions() == first);
    CHECK(missions->Claim(first[0]->missionInstanceId));
    missions->Fill();
    CHECK(missions->Missions().size() == 2); // the third slot waits as always
    guide.done = true;
    missions->Fill();
    // The end of the guide doesn't take its missions away. The second of them has moved to the
    // front, since the first was claimed.
    CHECK(missions->Missions().front() == first[1]);
    // The session outlives this local object, so it has to let go of the pointer before the case
    // ends.
    core::GameSession::Current()->TakeAway<core::TutorialProgress>();
}
