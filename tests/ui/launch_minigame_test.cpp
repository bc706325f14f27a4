#include "economy/game_fixture.h"
#include "engine/scene/world.h"
#include "engine/ui/templates.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/launch/launch_controller.h"
#include "screens/minigame/minigame_collectible.h"
#include "screens/minigame/rocket_launch_minigame.h"

#include <doctest/doctest.h>

using ui::MinigameCollectible;
using ui::RocketLaunchMinigame;

namespace {

struct Launch : GameFixture {
    explicit Launch(int rocketsLaunched)
    {
        Put(&statistics);
        sessionModel.totalRocketsLaunched = rocketsLaunched;
        game = engine::ui::Templates::Make("ui/minigame/rocket_launch").Get<RocketLaunchMinigame>();
        game->OnMinigameEnd.Always([this] { ++ends; });
        game->StartGame(controller);
    }

    void Pass(double seconds)
    {
        for (int frame = 0; frame < seconds * 60; ++frame) {
            world.Step(1.0 / 60);
        }
    }
    void LiftOff()
    {
        controller.OnReadyToLaunch();
        Pass(5.1);
    }
    // The one that is still to be dealt with, if there is any.
    MinigameCollectible* Collectible()
    {
        for (auto* found : game->Owner().FindAll<MinigameCollectible>()) {
            if (!found->HasExpired()) {
                return found;
            }
        }
        return nullptr;
    }
    void WaitForCollectible()
    {
        for (int i = 0; i < 180 && !Collectible(); ++i) {
            world.Step(1.0 / 60);
        }
        REQUIRE(Collectible());
    }
    void TapUntilDone()
    {
        MinigameCollectible* const shown = Collectible();
        for (int tap = 0; tap < MinigameCollectible::MaximumTaps; ++tap) {
            shown->ClickCollectible(); // more taps than it takes change nothing
        }
        CHECK(shown->HasExpired());
    }

    engine::World world;
    production::LaunchController& controller =
        engine::Object::Create("Camera").Add<production::LaunchController>();
    engine::Ref<RocketLaunchMinigame> game;
    int ends = 0;
};

} // namespace

TEST_CASE("Each mishap that is mended in time pays once, and the last one ends the game")
{
    Launch launch(0);
    launch.LiftOff();
    launch.WaitForCollectible();
    launch.TapUntilDone();
    CHECK(launch.owner.hardCurrencyWallet.Current() == 2);
    launch.WaitForCollectible();
    launch.Collectible()->ClickCollectible();
    launch.Pass(3.1);
    launch.WaitForCollectible();
    launch.TapUntilDone();
    CHECK(launch.owner.hardCurrencyWallet.Current() == 4);
    CHECK(launch.sessionModel.endGameModel.hardCurrencyEarned == 4);
    CHECK(launch.analyticsModel.minigameSuccessInteractions == 2);
    CHECK(launch.analyticsModel.minigameFailureInteractions == 1);

    launch.Pass(5.9);
    CHECK(launch.ends == 0);
    launch.Pass(0.3);
    CHECK(launch.ends == 1);
    CHECK_FALSE(launch.game);
}

TEST_CASE("Skipping hurries the launch, cuts the game short, and ends it only once")
{
    Launch launch(5);
    const engine::Clock& clock = launch.world.Time();
    launch.game->Skip();
    CHECK(clock.Scale() == 10);
    launch.game->Skip();
    launch.controller.OnReadyToLaunch();
    launch.Pass(0.6);
    CHECK(clock.Scale() == 1);
    launch.WaitForCollectible();

    SUBCASE("in the middle")
    {
        launch.game->Skip();
        launch.TapUntilDone(); // with another finger
    }
    SUBCASE("between two mishaps")
    {
        launch.TapUntilDone();
        launch.game->Skip();
    }
    SUBCASE("while the last one is celebrated")
    {
        while (launch.game->CollectiblesLeft() > 0) {
            launch.TapUntilDone();
            launch.WaitForCollectible();
        }
        launch.TapUntilDone();
        launch.Pass(1);
        launch.game->Skip();
    }
    launch.game->Skip();
    launch.Pass(2.1);
    CHECK(launch.ends == 1);
    launch.Pass(10);
    CHECK(launch.ends == 1);
}

TEST_CASE("A launch that is left on the way gives time its pace back")
{
    Launch launch(5);
    launch.game->Skip();
    launch.game->Owner().Destroy();
    launch.Pass(0.1);
    CHECK(launch.world.Time().Scale() == 1);
}
