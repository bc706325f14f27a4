#include "core/save/save_folder.h"
#include "engine/data/file.h"
#include "game/running_game.h"

#include <doctest/doctest.h>

#include <fstream>

TEST_CASE("Only who is listed as a developer finds the panel, and changes the game there")
{
    const SaveFolder folder;
    const std::filesystem::path data = folder.path / "developer"; // a device that no earlier test was
    std::filesystem::create_directories(data);
    std::ofstream(data / "device-id") << "mine";
    const auto open = [&](const char* developer) {
        std::ofstream(data / "remote_values.json")
            << R"({"developerIds":{"developerIds":["other",")" << developer << R"("]}})";
        auto game = std::make_unique<RunningGame>(data);
        game->Load();
        for (const char* command : {"advance 1", "tap Header/Settings", "advance 1"}) {
            game->Command(command);
        }
        return game;
    };
    CHECK_THROWS(open("Mine")->Command("tap SettingsUI/Developer/Panel"));

    const auto game = open("mine");
    for (const char* command :
         {"tap SettingsUI/Developer/Panel", "advance 1", "tap DeveloperPanel/Tabs/Pages/Options",
          "drag 540 600 540 1000 0.4", "advance 1", "tap HardCurrency/More", "advance 0.1",
          "tap HardCurrency/More", "advance 0.1"}) {
        game->Command(command);
    }
    CHECK(game->Command("get HardCurrency/Value").find(R"("text":"2")") != std::string::npos);
}
