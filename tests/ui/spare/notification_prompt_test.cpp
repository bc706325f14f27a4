#include "core/save/save_folder.h"
#include "game/running_game.h"
#include "ui/spare/notification_prompt.h"

#include <doctest/doctest.h>

TEST_CASE("only who wants reminders is asked by the platform")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    int questions = 0;
    for (const char* answer : {"Cancel", "Confirm"}) {
        ui::PromptForNotifications([&questions] { ++questions; });
        game.Command("advance 1");
        game.Command("tap 540 200"); // beside it
        CHECK(questions == 0);
        game.Command(std::string("tap ConfirmationPopup/") + answer);
        game.Command("advance 1");
    }
    CHECK(questions == 1);
}
