#include "core/save/migration.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "foundation/version/application_version.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <memory>
#include <tuple>

using engine::Log;
using foundation::SemanticVersion;

namespace core {

namespace {

std::atomic<bool> inProgress = false; // errors are reported from other threads too

std::vector<GameSaveMigrator>& Steps()
{
    static std::vector<GameSaveMigrator> steps;
    return steps;
}

/// A step that fails leaves no trace in the save, and doesn't keep the others from running.
void Run(const GameSaveMigrator& step, GameSaveModel& save)
{
    constexpr std::array names = {"GameSession", "GameInfo", "Player"};
    const std::string before = engine::ToJson(save);
    const std::string name = names[static_cast<size_t>(step.type)];
    const std::string from = save.Version().ToString();
    try {
        step.migrate(save);
        Log::Info("{} migrated from {} to {}", name, from, step.version.ToString());
    } catch (const MigrationAbortAndWipeSaveException&) {
        throw;
    } catch (const std::exception& error) {
        Log::Error("{} could not be migrated from {} to {}: {}", name, from, step.version.ToString(),
                   error.what());
        engine::FromJson(before, save);
    }
}

} // namespace

GameSaveMigrator GameInfoMigrator(const char* version,
                                  std::function<void(GameSaveModel&, GameInfoModel&)> migrate)
{
    return {SemanticVersion(version), MigrationType::GameInfo,
            [migrate = std::move(migrate)](GameSaveModel& save) {
                for (const auto& hangar : save.GameInfoModels()) {
                    migrate(save, *hangar);
                }
            }};
}

MigrationAbortAndWipeSaveException::MigrationAbortAndWipeSaveException(const SemanticVersion& from,
                                                                       const SemanticVersion& to,
                                                                       const std::string& reason)
    : std::runtime_error(
          fmt::format("Aborting migration from {} to {}. Reason: {}", from.ToString(), to.ToString(), reason))
{
}

SemanticVersion GameSaveMigration::Migrate(GameSaveModel& save)
{
    return Migrate(save, Steps());
}

SemanticVersion GameSaveMigration::Migrate(GameSaveModel& save, const std::vector<GameSaveMigrator>& steps)
{
    const SemanticVersion oldest("1.12.0");
    SemanticVersion from = save.Version();
    try {
        if (from < oldest) {
            throw MigrationAbortAndWipeSaveException(from, oldest,
                                                     "Support for versions prior to 1.12.0 was deprecated");
        }
        inProgress = true;
        const std::shared_ptr<void> done(nullptr, [](void*) { inProgress = false; });

        std::vector<const GameSaveMigrator*> due;
        for (const GameSaveMigrator& step : steps) {
            if (from < step.version) {
                due.push_back(&step);
            }
        }
        std::ranges::stable_sort(due, {},
                                 [](const auto* step) { return std::tuple(step->version, step->type); });
        for (const GameSaveMigrator* step : due) {
            Run(*step, save);
        }

        if (from < foundation::ApplicationVersion()) {
            save.SetVersion(foundation::ApplicationVersion());
        }
        save.UpdateVersionHistory();
        return from;
    } catch (const MigrationAbortAndWipeSaveException& wipe) {
        Log::Warning("{}", wipe.what());
        save = GameSaveModel();
        save.SetVersion(foundation::ApplicationVersion());
        return SemanticVersion::ZeroVersion;
    }
}

bool GameSaveMigration::IsMigrationInProgress()
{
    return inProgress;
}

void GameSaveMigration::SetSteps(std::vector<GameSaveMigrator> steps)
{
    Steps() = std::move(steps);
}

} // namespace core
