#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/save/save_folder.h"
#include "economy/player/player.h"
#include "engine/scene/world.h"
#include "foundation/routine/coroutine_runner.h"
#include "foundation/settings/game_settings.h"
#include "game/game_session.h"
#include "game/hangar_manager.h"
#include "game/mission_builder.h"
#include "production/areas/work_areas.h"
#include "production/rocket/payload.h"
#include "services/ads/ad_manager.h"
#include "services/ads/dummy_ad_provider.h"

#include <doctest/doctest.h>

using economy::CurrencyEarnSource;
using foundation::Number;
using enum core::ObjectiveStateEnum;

namespace {

// The services that last through reloads.
struct Process : core::ApplicationSession {
    Process()
    {
        Put(&playerSettings);
        Put(&ads);
    }
    void Reload() override {}
    void ReloadWithNewSave(std::shared_ptr<core::GameSaveFile>) override {}

    foundation::GameSettingsModel choices;
    foundation::GameSettings playerSettings{choices, {}};
    foundation::CoroutineRunner& runner =
        engine::Object::Create("Process").Add<foundation::CoroutineRunner>();
    services::AdManager ads{runner, OnPause, {.makeDefaultProvider = [this] {
                                return std::make_unique<services::DummyAdProvider>(runner);
                            }}};
};

// A new game, without a window.
struct Play {
    Play() { session.Initialize(); }
    ~Play() { session.Terminate(); }

    void Run(int seconds)
    {
        for (int frame = 0; frame < seconds * 60; ++frame) {
            world.Step(1 / 60.0);
        }
    }
    game::HangarManager& Hangar() const { return session.ActiveHangar()->Get<game::HangarManager>(); }
    economy::NumberWallet& Coins() const { return session.Get<economy::Player>().softCurrencyWallet; }

    SaveFolder folder;
    engine::World world;
    Process process;
    game::GameSession session;
};

} // namespace

TEST_CASE("A new player opens his hangar, builds a rocket, launches it and begins the next mission")
{
    Play play;
    play.Run(2);
    CHECK(play.Coins().OnEarn.HasSubscribers());
    for (production::BaseWorkArea* area : play.Hangar().AllWorkAreas()) {
        CHECK(area->IsLocked());
        CHECK(area->Unlock());
    }
    const Number left = play.Coins().Current();
    play.Run(60);
    CHECK(play.Coins().Current() > left);
    const production::ObjectiveManager& objectives = play.Hangar().Objectives();
    CHECK(objectives.RocketBuild().current == play.Coins().Current() - left);

    play.Coins().EarnSilent(objectives.RocketBuild().goal, CurrencyEarnSource::Engineer);
    CHECK(objectives.IsIn(RocketBuildObjectiveState));
    REQUIRE(play.Hangar().Builder().Payload());
    CHECK(play.Hangar().Builder().Payload()->BuyPayload());
    CHECK(objectives.IsIn(RocketLaunchObjectiveState));

    int launches = 0;
    play.Hangar().OnStartRocketLaunch.Always([&] { ++launches; });
    play.Hangar().Objectives().CompleteLaunch();
    play.Hangar().Objectives().CompleteLaunch();
    CHECK(launches == 1);
    play.Run(10);
    const Number atEnd = play.Coins().Current();
    play.Run(20);
    CHECK(play.Coins().Current() == atEnd);

    play.Hangar().EndMission();
    play.Run(1);
    CHECK(play.session.Model().totalRocketsLaunched == 1);
    CHECK(play.Hangar().GameInfo().Level() == 3);
    CHECK(play.Hangar().EngineerWorkAreas().size() == 2);
    CHECK(play.Hangar().Objectives().IsIn(core::RocketBuildObjectiveStateEnum::PayloadBuildObjectiveState));
    CHECK(play.Hangar().Objectives().RocketBuild().current < Number(50));
    play.Run(60);
    CHECK(play.Coins().Current() > atEnd);
}

TEST_CASE("A mission that ended while the player was away counts its rocket once")
{
    Play play;
    core::GameInfo& info = play.Hangar().GameInfo();
    info.CurrentObjective()->state = MissionEndObjectiveState;
    for (int visit = 0; visit < 2; ++visit) {
        play.Hangar().StartMission(info);
        play.Run(1);
        CHECK(play.session.Model().totalRocketsLaunched == 1);
        CHECK(info.Level() == 3);
    }
}
