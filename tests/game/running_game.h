#pragma once

#include "core/session.h"
#include "devtools/options.h"
#include "engine/app/application.h"
#include "engine/data/file_queue.h"
#include "engine/ui/touch.h"
#include "foundation/random/random_provider.h"
#include "game/application_session.h"
#include "tutorial/tutorial_manager.h"

#include <filesystem>
#include <stdexcept>
#include <string>

/// The whole game as control mode plays it, for who wants to look inside. It goes on from what the folder
/// holds, and closes as a player would close it.
class RunningGame {
public:
    /// Without a server it plays alone.
    explicit RunningGame(const std::filesystem::path& folder, const std::string& server = "",
                         engine::DateTime start = {2026, 1, 5, 12, 0, 0})
        : application("Cobaltline",
                      engine::Options::Parse(
                          {"--control", "--headless", "--data", folder, "--server", server}, {"--server="}))
    {
        foundation::RandomProvider::Instance().Seed(1);
        engine::input::Touches::Get().Clear();
        application.GetWorld().Time().Simulate(start);
        devtools::AddOptionCommand(application.Commands());
        session.Start();
    }
    ~RunningGame() { application.Close(); }

    /// Returns the answer.
    std::string Command(const std::string& line)
    {
        std::string answer = application.Commands().Answer(line);
        engine::Arrivals().Wait();
        engine::Files().Wait();
        if (!answer.starts_with(R"({"ok":true)")) {
            throw std::runtime_error(line + ": " + answer);
        }
        return answer;
    }
    /// Until the player can touch something. He knows the game: nobody guides him.
    void Load()
    {
        for (int i = 0; !core::HangarSession::Current(); ++i) {
            if (i == 600) {
                throw std::runtime_error("the game doesn't start; its log says why");
            }
            Command("advance 0.01");
        }
        core::Get<tutorial::TutorialManager>().Skip();
    }
    engine::World& World() { return application.GetWorld(); }

private:
    engine::Application application;
    game::ApplicationSession session{application};
};
