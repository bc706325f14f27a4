#include "boosts/pickups/pickup.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/save/persistence.h"
#include "core/save/save_folder.h"
#include "economy/balance/balance_database.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/render/camera.h"
#include "engine/ui/inspect.h"
#include "game/open_hangars.h"
#include "game/running_game.h"
#include "production/crews/work_areas.h"
#include "production/hangar/hangar_manager.h"
#include "production/mission/mission.h"
#include "production/mission/mission_end.h"
#include "production/mission/mission_events.h"
#include "production/rocket/payload.h"
#include "production/rocket/rocket.h"
#include "production/rocket/rocket_manager.h"
#include "production/view/upgrade_pivot.h"
#include "progression/counters/deeds.h"

#include <doctest/doctest.h>

using economy::CurrencyEarnSource;
using foundation::Number;
using enum core::ObjectiveStateEnum;

namespace {

// A new game, as its rules see it.
struct Play {
    Play() { game.Load(); }

    void Run(int seconds) { game.Command("advance " + std::to_string(seconds)); }
    static core::GameSessionModel& Saved() { return core::GameSession::Current()->Model(); }
    static production::HangarManager& Hangar() { return core::Get<production::HangarManager>(); }
    static production::Mission& Mission() { return core::Get<production::Mission>(); }
    static economy::NumberWallet& Coins() { return core::Get<economy::Player>().softCurrencyWallet; }

    SaveFolder folder;
    RunningGame game{folder.path};
};

} // namespace

TEST_CASE("A new player opens his hangar, builds a rocket, launches it and begins the next mission")
{
    Play play;
    play.Run(2);
    CHECK(play.Coins().OnEarn.HasSubscribers());
    for (production::BaseWorkArea* area : production::WorkAreasOf(play.Mission())) {
        CHECK(area->IsLocked());
        CHECK(area->Unlock());
    }
    const Number left = play.Coins().Current();
    play.Run(60);
    CHECK(play.Coins().Current() > left);
    production::ObjectiveManager& objectives = *play.Mission().objectives;
    CHECK(objectives.RocketBuild().current == play.Coins().Current() - left);
    CHECK(play.Mission().Owner().FindAll<boosts::Pickup>().empty()); // one thing after the other

    play.Coins().EarnSilent(objectives.RocketBuild().goal, CurrencyEarnSource::Engineer);
    CHECK(objectives.IsIn(RocketBuildObjectiveState));
    REQUIRE(play.Mission().payload);
    CHECK(play.Mission().payload->BuyPayload());
    CHECK(objectives.IsIn(RocketLaunchObjectiveState));

    int launches = 0;
    core::Get<production::MissionEvents>().OnStartRocketLaunch.Always([&] { ++launches; });
    objectives.CompleteLaunch();
    objectives.CompleteLaunch();
    CHECK(launches == 1);
    play.Run(10);
    const Number atEnd = play.Coins().Current();
    play.Run(20);
    CHECK(play.Coins().Current() == atEnd);

    play.Hangar().EndMission();
    play.Run(1);
    CHECK(play.Saved().totalRocketsLaunched == 1);
    CHECK(play.Hangar().GameInfo().Level() == 3);
    CHECK(play.Mission().engineers.size() == 2);
    CHECK(play.Mission().objectives->IsIn(core::RocketBuildObjectiveStateEnum::PayloadBuildObjectiveState));
    CHECK(play.Mission().objectives->RocketBuild().current < Number(50));
    play.Run(60);
    CHECK(play.Coins().Current() > atEnd);
}

TEST_CASE("A launch pays what its mission has promised, and the player opens the very chest that he is shown")
{
    Play play;
    auto& player = core::Get<economy::Player>();
    core::GameInfo& info = play.Hangar().GameInfo();
    std::vector<std::string> reported;
    economy::Context().itemEarned = [&](std::string_view item, economy::ItemSource source) {
        reported.push_back(std::string(item) + (source == economy::ItemSource::Tutorial ? " guided" : ""));
    };
    play.Saved().totalRocketsLaunched = 1;
    const int promised = play.Mission().Terms().resourceRewardAmount;
    play.Coins().EarnSilent(play.Mission().objectives->RocketBuild().goal * 2, CurrencyEarnSource::Engineer);
    CHECK(play.Mission().payload->BuyPayload());
    CHECK_FALSE(production::HasPayToTake());
    play.Mission().objectives->CompleteLaunch();
    const int before = player.hardCurrencyWallet.Current();
    production::PayInFlight(2, {}); // is a part of what he is shown at the end

    CHECK(production::HasPayToTake());
    const production::MissionPay shown = production::LatestPay(info);
    CHECK(shown.launch == 2);
    CHECK(shown.resourceAmount == promised);
    CHECK(player.artifactResourcesWallets.GetWallet(shown.resource).Current() == promised);
    CHECK(reported == std::vector{shown.chest + " guided"});
    player.inventory.Add(economy::ItemIds::LaunchRocketLootBox02);

    // He leaves and comes back another day: the next mission, by other tables, has begun.
    play.Hangar().EndMission();
    const production::MissionPay later = production::LatestPay(info);
    CHECK(later.launch == shown.launch);
    CHECK(later.chest == shown.chest);
    CHECK(later.resourceAmount == promised);
    CHECK(play.Mission().balance->Name() == "DefaultBalanceDatabase");
    const economy::ItemReference chest = production::TakePay(later);
    REQUIRE(chest);
    CHECK(chest->itemId == shown.chest);
    CHECK(player.hardCurrencyWallet.Current() == before + later.credits);
    CHECK_FALSE(production::HasPayToTake());
}

TEST_CASE("A crew's milestones pay once")
{
    Play play;
    const economy::IntWallet& cash = core::Get<economy::Player>().hardCurrencyWallet;
    play.Hangar().EndMission(); // what this one had following it is gone with it
    production::BaseWorkArea& floor = *play.Mission().engineers.front();
    REQUIRE(floor.Unlock());
    play.Coins().EarnSilent(Number(1, 9), CurrencyEarnSource::Engineer);
    const int before = cash.Current();
    const int inPig = core::Get<economy::Player>().piggyBank.CurrentReward();
    const int reward = floor.GetHardCurrencyRewardAmount(30);
    REQUIRE(reward > 0);
    REQUIRE(floor.UpgradeFloor(30 - floor.Level()));
    CHECK(cash.Current() == before + reward);
    CHECK(core::Get<economy::Player>().piggyBank.CurrentReward() > inPig);
}

TEST_CASE("Rockets of old places count like any other, and bring what was said of them")
{
    Play play;
    core::GameInfo& info = play.Hangar().GameInfo();
    OpenAllHangars();
    play.Hangar().StartMission(info);
    int counted = 0; // by missions that ask for launches
    core::Get<progression::Deeds>().OnDone.Always(
        [&](progression::Deed deed, int) { counted += deed == progression::Deed::LaunchRocket ? 1 : 0; });
    for (const int launch : {1001, 1002}) {
        const int promised = production::SuppliesOf(info);
        CHECK(promised > 1);
        play.Coins().EarnSilent(Number(1e30), CurrencyEarnSource::Engineer);
        CHECK(play.Mission().payload->BuyPayload());
        play.Run(1);
        CHECK_FALSE(engine::ui::FindAll("LaunchRewards").empty()); // the chests beside the button
        play.Mission().objectives->CompleteLaunch();
        const production::MissionPay pay = production::LatestPay(info);
        CHECK(pay.launch == launch);
        CHECK(pay.resourceAmount == promised);
        CHECK_FALSE(pay.chest.empty());
        play.Hangar().EndMission();
        CHECK(play.Saved().totalRocketsLaunched == launch);
    }
    CHECK(counted == 2);
}

TEST_CASE("A mission that ended while the player was away counts its rocket once")
{
    Play play;
    core::GameInfo& info = play.Hangar().GameInfo();
    info.CurrentObjective()->state = MissionEndObjectiveState;
    // Saved at once, with the next mission in the record: a crash neither loses the rocket nor counts it
    // again.
    int saves = 0;
    core::Persistence::SetHelpers({.upload = [&](bool) {
        ++saves;
        CHECK(play.Saved().totalRocketsLaunched == 1);
        CHECK(info.CurrentObjective()->state == RocketBuildObjectiveState);
    }});
    for (int visit = 0; visit < 2; ++visit) {
        play.Hangar().StartMission(info);
        play.Run(1);
        CHECK(play.Saved().totalRocketsLaunched == 1);
        CHECK(info.Level() == 3);
        CHECK(saves == 1);
    }
    core::Persistence::SetHelpers({});
}

TEST_CASE("A new player gets going without a coin, too")
{
    Play play;
    play.Run(2);
    play.Coins().Spend(play.Coins().Current());
    REQUIRE(play.Coins().Current() == Number::Zero);
    production::Mission& mission = play.Mission();
    CHECK(mission.deliverer->Unlock());
    CHECK(mission.elevator->Unlock());
    CHECK(mission.engineers[0]->Unlock());
    play.Run(60);
    CHECK(play.Coins().Current() > Number::Zero);
}

TEST_CASE("A launch shows the nose of the tallest rocket all the way, clear of the counters")
{
    Play play;
    play.Run(2);
    for (const char* line :
         {"option SkipMissions 11", "option OpenAllFloors", "advance 2", "option SkipCurrentObjective",
          "option SkipCurrentObjective", "advance 3", "tap ObjectiveManagerUI/Launch"}) {
        play.game.Command(line);
    }
    play.Run(2); // the camera comes from where the player was looking
    for (int second = 2; second < 15; ++second) {
        play.Run(1);
        play.game.World().Present();
        const auto nose = engine::Camera::Main()->ToPicture(play.Mission().rocket->Rocket().Top());
        CAPTURE(second);
        CHECK(nose.at.y < 0.93f);
    }
}

TEST_CASE("A mission opens on what the player buys next: a floor, then the payload")
{
    Play play;
    OpenAllHangars();
    play.game.Command("option SkipMissions 6");
    const auto comeBack = [&play] {
        core::GameSession::Current()->ChangeGameContext(core::HangarId::SecondHangar);
        core::GameSession::Current()->ChangeGameContext(core::HangarId::FirstHangar);
        play.Run(1);
        play.game.World().Present();
    };
    const auto seen = [](const engine::Object& thing) {
        return engine::Camera::Main()->ToPicture(thing.WorldPosition()).at.y;
    };
    constexpr std::size_t open = 5;
    for (std::size_t floor = 0; floor < open; ++floor) {
        play.Mission().engineers[floor]->FloorData().locked = false;
    }
    comeBack();
    CHECK(seen(production::UpgradePivot(*play.Mission().engineers[open])) ==
          doctest::Approx(0.5).epsilon(0.05));

    play.game.Command("option OpenAllFloors");
    play.Coins().EarnSilent(play.Mission().objectives->RocketBuild().goal * 2, CurrencyEarnSource::Engineer);
    comeBack();
    REQUIRE(play.Mission().AwaitsPayload());
    const float payload = seen(play.Mission().payload->Owner());
    CHECK(payload > 0.3f);
    CHECK(payload < 0.8f);
}
