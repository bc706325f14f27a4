#include "core/save/migration.h"
#include "expected_errors.h"
#include "foundation/version/application_version.h"

#include <doctest/doctest.h>

using namespace core;
using foundation::SemanticVersion;

namespace {

struct Trace {
    std::string text;

    GameSaveMigrator Step(const char* version, MigrationType type, std::string name)
    {
        return {SemanticVersion(version), type, [this, name](GameSaveModel& save) {
                    text += name;
                    save.gameSessionModel.totalRocketsLaunched += 1;
                    if (name == "!") {
                        throw std::runtime_error("broken");
                    }
                    if (name == "wipe") {
                        throw MigrationAbortAndWipeSaveException(save.Version(), SemanticVersion("1.22.0"),
                                                                 "empty");
                    }
                    CHECK(GameSaveMigration::IsMigrationInProgress());
                }};
    }
};

GameSaveModel SaveOf(const char* version)
{
    GameSaveModel save;
    save.SetVersion(SemanticVersion(version));
    return save;
}

} // namespace

TEST_CASE("steps above the save's version run by version, then by family, and a failed one leaves no trace")
{
    const ExpectedErrors errors{"Player could not be migrated"};
    Trace trace;
    const std::vector steps = {
        trace.Step("1.22.0", MigrationType::GameSession, "d"),
        trace.Step("1.48.0", MigrationType::GameSession, "f"),
        trace.Step("1.20.0", MigrationType::GameInfo, "a"),
        trace.Step("1.20.0", MigrationType::Player, "b"),
        trace.Step("1.20.0", MigrationType::Player, "c"),
        trace.Step("1.22.0", MigrationType::Player, "!"),
    };
    struct {
        const char* version;
        const char* ran;
        int changes;
    } const cases[] = {{"1.19.5", "abcd!f", 5},
                       {"1.20.0", "d!f", 2},
                       {"1.48.0", "", 0},
                       {"1.50.0", "", 0},
                       {"1.11.9", "", 0}};
    for (const auto& [version, ran, changes] : cases) {
        CAPTURE(version);
        trace.text.clear();
        GameSaveModel save = SaveOf(version);
        const SemanticVersion loaded = GameSaveMigration::Migrate(save, steps);
        CHECK(trace.text == ran);
        CHECK(save.gameSessionModel.totalRocketsLaunched == changes);
        CHECK_FALSE(GameSaveMigration::IsMigrationInProgress());
        const bool wiped = loaded == SemanticVersion::ZeroVersion;
        CHECK(wiped == (SemanticVersion(version) < SemanticVersion("1.12.0")));
        CHECK(save.Version() == std::max(SemanticVersion(version), foundation::ApplicationVersion()));
        CHECK(save.gameSessionModel.version == save.Version());
        CHECK(save.VersionHistory().size() == (wiped ? 0 : 1));
        // A second look finds nothing to do.
        trace.text.clear();
        GameSaveMigration::Migrate(save, steps);
        CHECK(trace.text.empty());
    }
}

TEST_CASE("a step can give the save up")
{
    Trace trace;
    GameSaveModel save = SaveOf("1.19.0");
    const std::string id = save.id;
    const auto loaded =
        GameSaveMigration::Migrate(save, {trace.Step("1.20.0", MigrationType::Player, "a"),
                                          trace.Step("1.22.0", MigrationType::GameSession, "wipe"),
                                          trace.Step("1.23.0", MigrationType::Player, "b")});
    CHECK(loaded == SemanticVersion::ZeroVersion);
    CHECK(trace.text == "awipe");
    CHECK(save.id != id);
    CHECK(save.gameSessionModel.totalRocketsLaunched == 0);
    CHECK_FALSE(GameSaveMigration::IsMigrationInProgress());
}

TEST_CASE("a hangar step sees each hangar")
{
    GameSaveModel save = SaveOf("1.19.0");
    save.GetGameInfo(HangarId(0, 0));
    save.GetGameInfo(HangarId(0, 1));
    GameSaveMigration::Migrate(save, {GameInfoMigrator("1.34.3", [](GameSaveModel&, GameInfoModel& hangar) {
                                   hangar.level = 10 + hangar.hangarId.hangar;
                               })});
    CHECK(save.GetGameInfo(HangarId(0, 0))->level == 10);
    CHECK(save.GetGameInfo(HangarId(0, 1))->level == 11);
}
