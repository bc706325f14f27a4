#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/save/save_folder.h"
#include "economy/player/player.h"
#include "game/open_hangars.h"
#include "game/running_game.h"
#include "services/people/people.h"

#include <doctest/doctest.h>

using services::People;

TEST_CASE("friends see the game as it stands, and the portrait that the player owns")
{
    const SaveFolder folder;
    {
        RunningGame game(folder.path);
        game.Load();
        People& people = core::Get<People>();
        CHECK_FALSE(people.CanJoin());
        const services::PlayerProgress before = people.Me().progress;
        CHECK(before.hangarMax == core::HangarId::FirstHangar);
        CHECK(before.portraitId == "profile_icon_00");

        OpenAllHangars();
        core::GameInfo& hangar = core::HangarSession::Current()->Info();
        for (core::Floor* floor :
             {hangar.Deliverer().get(), hangar.Elevator().get(), hangar.Floors()[0].get()}) {
            floor->locked = false;
            floor->level = 20;
        }
        economy::Player::Current().inventory.Add("super_worker_03", 50);
        const services::PlayerProgress now = people.Me().progress;
        CHECK(now.rocketsLaunched >= 1000);
        CHECK(now.hangarMax == core::GameSession::Current()->HighestHangar());
        CHECK(now.production > before.production);
        CHECK(now.lifetimeSoftCurrency == economy::Player::Current().softCurrencyWallet.TotalEarned());
        CHECK(now.superWorkerCount == before.superWorkerCount); // cards alone aren't a leader

        people.ChangePortrait("profile_icon_02");
        people.ChangePortrait("profile_icon_77");
        people.ChangePortrait("super_worker_01");
        CHECK(people.Me().progress.portraitId == "profile_icon_02");
        game.Command("save");
    }
    RunningGame game(folder.path);
    game.Load();
    CHECK(core::Get<People>().Me().progress.portraitId == "profile_icon_02");
}
