#include "core/save/hangar_models.h"
#include "core/save/save_folder.h"
#include "economy/balance/balance_database.h"
#include "economy/balance/hangar_name.h"
#include "economy/currency/currency.h"
#include "economy/game_context.h"
#include "engine/render/camera.h"
#include "engine/scene/world.h"
#include "engine/ui/inspect.h"
#include "expected_errors.h"
#include "game/migration/letters.h"
#include "game/open_hangars.h"
#include "game/running_game.h"
#include "production/mission/mission.h"
#include "production/mission/mission_end.h"
#include "production/rocket/rocket.h"
#include "production/rocket/rocket_manager.h"
#include "progression/map/places.h"
#include "progression/seasons/season_manager.h"
#include "screens/end_game/end_game_ui.h"
#include "services/ads/ad_manager.h"
#include "services/consent/app_tracking_transparency_model.h"
#include "services/play_statistics.h"
#include "ui/command_table/full_page.h"

#include <doctest/doctest.h>

#include <string>

namespace {

struct Seen {
    float foot = 0; // shares of the picture's height, from below
    float nose = 0;
};

Seen RocketInPicture()
{
    engine::World::Current().Present();
    const production::RocketManager& rocket = *core::Get<production::Mission>().rocket;
    const glm::vec3 foot = rocket.Owner().WorldPosition();
    const auto see = [&foot](float height) {
        const auto point = engine::Camera::Main()->ToPicture(foot + glm::vec3(0, height, 0));
        return point.IsBehind() ? 2 : point.at.y; // far above a camera that looks down
    };
    return {see(0), see(rocket.Rocket().Height())};
}

void Launch(RunningGame& game, const std::string& missions)
{
    game.Load();
    for (const std::string& command : {std::string("advance 1"), "option SkipMissions " + missions,
                                       std::string("advance 2"), std::string("option OpenAllFloors")}) {
        game.Command(command);
    }
    for (int i = 0; i < 8 && engine::ui::FindAll("ObjectiveManagerUI/Launch").empty(); ++i) {
        game.Command("option SkipCurrentObjective");
        game.Command("advance 4");
    }
    game.Command("tap ObjectiveManagerUI/Launch");
}

bool IsShown(const char* path)
{
    return !engine::ui::FindAll(path).empty();
}

/// Plays on until it is on the screen.
void SeeOffRocket(RunningGame& game, const char* until)
{
    for (int i = 0; i < 60 && !IsShown(until); ++i) {
        game.Command("advance 2");
        const char* next = IsShown("LootBoxOpening") ? "LootBoxOpening/TouchArea" : "NextMission";
        if (!IsShown(until) && IsShown(next)) {
            game.Command(std::string("tap ") + next);
        }
    }
}

/// Something that opens by itself.
struct Unasked {
    const char* shows;
    void (*open)();
};

const Unasked AllUnasked[]{
    {"RewardedInfoModal", [] { game::ShowLetters({{.amount = 50, .body = "Here you are."}}); }},
    {"ConfirmationPopup", [] { core::Get<progression::SeasonManager>().OnEnded("Frost", true); }},
    {"ConfirmationPopup", [] { core::Get<services::AppTrackingTransparencyModel>().OnPopupShow(); }},
    {"ConfirmationPopup",
     [] { // a disk on which nothing can be written: a folder stands there
         std::filesystem::create_directories(
             engine::TemporaryPath(engine::DataFolder() / "GameSaves" / "ActiveSave.json"));
         core::Persistence::Flush();
     }},
    {"NoAdsOffer",
     [] {
         for (int film = 0; film < 2; ++film) {
             core::Get<services::PlayStatistics>().OnAdWatched();
             core::Get<services::AdManager>().OnAdFinish();
         }
     }},
    {"ItemEarned/CloseButton",
     [] { economy::Context().feedback->ShowCurrency(economy::Currency(5, core::CurrencyType::Hard)); }},
};

} // namespace

TEST_CASE("However tall a rocket is, its launch is never without it")
{
    const char* missions = nullptr;
    SUBCASE("a low one")
    {
        missions = "2";
    }
    SUBCASE("the tallest")
    {
        missions = "60";
    }
    SaveFolder folder;
    RunningGame game{folder.path};
    Launch(game, missions);

    game.Command("advance 5");
    CHECK(RocketInPicture().foot > 0.05f); // with its pad and the crowd
    bool isNoseSeen = false;
    for (int i = 0; i < 30 * 4; ++i) {
        game.Command("advance 0.25");
        if (!engine::ui::FindAll("EndGame/Title").empty()) {
            break;
        }
        const Seen rocket = RocketInPicture();
        CAPTURE(i);
        CHECK(rocket.foot < 1.1f); // its flame hangs below
        CHECK(rocket.nose > 0.5f);
        isNoseSeen |= rocket.nose < 1;
        if (i == 14 * 4) {
            game.Command("tap Skip");
        }
    }
    CHECK(isNoseSeen);
    CHECK_FALSE(engine::ui::FindAll("EndGame/Title").empty());
}

TEST_CASE(
    "After a launch the player reads how far it still is, and of the place that it has brought in reach")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    const core::HangarId next = core::HangarId::SecondHangar;
    const int needed = progression::Places().GetHangarBalance(next)->rocketsToUnlock;
    const std::string name = economy::ToLocalizedName(next);
    const economy::HangarBalance& farther = *progression::Places().GetNextHangar(next);
    const int missing = farther.rocketsToUnlock - needed - 1;
    REQUIRE(needed > 1);
    REQUIRE(missing > 1);
    for (const auto& [launch, text] :
         {std::pair{needed - 1, "1 launch to " + name}, //
          std::pair{needed, name + " is in reach!"},
          std::pair{needed + 1, // whether he has bought it or not
                    fmt::format("{} launches to {}", missing, economy::ToLocalizedName(farther.hangarId))}}) {
        ui::EndGameUI::Get().Setup({.launch = launch}, {});
        game.Command("advance 6");
        CHECK(engine::ui::TextOn(engine::ui::FindActive("EndGame/LaunchesText")) == text);
    }
    ui::EndGameUI::Get().Setup({.launch = 999}, {});
    game.Command("advance 1");
    CHECK_FALSE(engine::ui::FindAll("EndGame/ComingSoon").empty());
    CHECK(engine::ui::FindAll("EndGame/Launches").empty());
}

TEST_CASE("Nothing gets between the player and his launch")
{
    SaveFolder folder;
    RunningGame game{folder.path};
    Launch(game, "6");
    game.Command("advance 0.6");
    game.Command("tap Cash");
    CHECK_THROWS(game.Command("tap Leader"));
    game.Command("advance 1");
    CHECK(ui::BaseFullscreenUI::CurrentOpenUI() == nullptr);

    // The welcome waits until the rocket has been seen off.
    game.Command("away 4000");
    game.Command("advance 12");
    CHECK_FALSE(IsShown("idle_reward/Collect"));
    CHECK(core::Get<production::Mission>().info->Model().owedIdleReward);
    SeeOffRocket(game, "idle_reward/Collect");
    CHECK(IsShown("idle_reward/Collect"));
}

TEST_CASE("What opens by itself waits until the rocket has been seen off")
{
    const ExpectedErrors errors{"ActiveSave.json.tmp: Is a directory"};
    for (const Unasked& unasked : AllUnasked) {
        CAPTURE(&unasked - AllUnasked);
        SaveFolder folder;
        RunningGame game{folder.path};
        Launch(game, "6");
        unasked.open();
        for (int second = 0; second < 12; ++second) {
            game.Command("advance 1");
            CHECK_FALSE(IsShown(unasked.shows));
        }
        SeeOffRocket(game, unasked.shows);
        CHECK(IsShown(unasked.shows));
    }
}
