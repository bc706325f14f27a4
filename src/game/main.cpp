#include "devtools/console.h"
#include "devtools/options.h"
#include "engine/app/application.h"
#include "foundation/random/random_provider.h"
#include "game/application_session.h"
#include "game/reminders.h"

#include <cstdio>
#include <exception>

int main(int count, char** words)
{
    try {
        const auto options = engine::Options::Parse({words + 1, words + count}, {"--reminders", "--since="});
        if (options.own.contains("reminders")) {
            return game::TellReminders(options);
        }
        const engine::Subscription log = devtools::KeepLog();
        engine::Application application("Cobaltline", options);
        if (options.control || options.seed) {
            foundation::RandomProvider::Instance().Seed(options.seed.value_or(1));
        }
        game::ApplicationSession session(application);
        devtools::AddOptionCommand(application.Commands());
        session.Start();
        return application.Run();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "cobaltline: %s\n", error.what());
        return 2;
    }
}
