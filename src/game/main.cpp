#include "devtools/console.h"
#include "devtools/options.h"
#include "engine/app/application.h"
#include "engine/app/crash_reporter.h"
#include "engine/app/crash_watch.h"
#include "engine/data/file.h"
#include "engine/data/folder_lock.h"
#include "foundation/random/random_provider.h"
#include "foundation/text/localization.h"
#include "game/application_session.h"
#include "game/reminders.h"

#include <SDL.h>

#include <cstdio>
#include <exception>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace {

/// What lives as long as the game runs.
struct Game {
    explicit Game(const engine::Options& options) : application("Cobaltline", options) {}

    engine::Subscription log = devtools::KeepLog();
    engine::Application application;
    engine::FolderLock lock{engine::DataFolder()};
    std::optional<game::ApplicationSession> session;
};

/// Another game is at home in the data folder.
int RefuseToRun(const engine::Options& options)
{
    const std::string why = foundation::Translate("Main/already_running");
    std::fprintf(stderr, "cobaltline: %s\n", why.c_str());
    if (!options.control && !options.headless) {
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, "Cobaltline", why.c_str(), nullptr);
    }
    return 3;
}

} // namespace

int main(int count, char** words)
{
    std::shared_ptr<Game> game;
    try {
        if (count == 3 && words[1] == std::string_view(engine::FinishReportOption)) {
            engine::CrashReporter::Finish(words[2]);
            return 0;
        }
        const auto options = engine::Options::Parse(
            {words + 1, words + count}, {"--reminders", "--since=", "--server=", "--logos-since="});
        if (options.own.contains("reminders")) {
            return game::TellReminders(options);
        }
        game = std::make_shared<Game>(options);
        if (game->lock.IsTaken()) {
            return RefuseToRun(options);
        }
        engine::CrashReporter::Start();
        if (options.control || options.seed) {
            foundation::RandomProvider::Instance().Seed(options.seed.value_or(1));
        }
        game->session.emplace(game->application);
        devtools::AddOptionCommand(game->application.Commands());
        game->session->Start();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "cobaltline: %s\n", error.what());
        return 2;
    }
    return game->application.Run(game); // whatever nobody catches here leaves a report
}
