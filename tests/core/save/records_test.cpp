#include "core/save/game_save_file.h"
#include "core/save/hangar_rules.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "engine/scene/world.h"
#include "expected_errors.h"
#include "source_folder.h"

#include <doctest/doctest.h>

using namespace core;
using engine::DateTime;
using foundation::SemanticVersion;

TEST_CASE("a new save has the layout and the defaults that every stored save has")
{
    engine::World world;
    world.Time().Simulate(DateTime(2024, 3, 1, engine::DateTimeKind::Utc));
    engine::SeedIds(1);
    GameSaveFile save;
    save.metadata = GameSaveMetadata("a phone");
    save.model.SetVersion(SemanticVersion("1.48.0"));
    save.model.GetGameInfo(HangarId(1, 0))->floors.push_back(std::make_shared<Floor>());
    // These two lie at the device's own midnight.
    save.model.gameSessionModel.offersModel.incomeBoostOfferModel.offerEndtime = DateTime();
    save.model.gameSessionModel.offersModel.superWorkerOfferModel.offerEndtime = DateTime();

    const auto expected = engine::ReadFile(SourceFolder() / "tests/core/save/new_save.json");
    CHECK(engine::IndentJson(engine::ToJson(save)) + "\n" == expected);
}

TEST_CASE("what is read back is the same document")
{
    const ExpectedErrors errors{"The property Level is"};
    GameSaveFile save;
    save.model.SetVersion(SemanticVersion("1.31.0"));
    save.model.UpdateVersionHistory();
    save.model.UpdateVersionHistory();
    CHECK(save.model.VersionHistory().size() == 1);

    auto item = std::make_shared<ItemInstance>();
    item->customProperties.Set("Level", 3);
    item->customProperties.Set("CurrentHangar", HangarId(2, 1));
    item->customProperties.Set("BoostEndTime", std::int64_t{1} << 62 | 7);
    item->customProperties.Set("IsNew", true);
    item->customProperties.Set("Note", std::string("a|b"));
    save.model.playerModel.inventory.inventory.push_back(item);
    save.model.GetGameInfo(HangarId::SecondHangar)->currentObjective->current = foundation::Number(1.5, 30);

    const std::string text = engine::ToJson(save);
    GameSaveFile read;
    std::string error;
    REQUIRE_MESSAGE(engine::FromJson(text, read, &error), error);
    CHECK(engine::ToJson(read) == text);
    CHECK(read.model.Version().Minor() == 31);
    CHECK(read.model.gameSessionModel.version == read.model.Version());
    CHECK_FALSE(read.model.GetGameInfo(HangarId::SecondHangar)->currentObjective->IsComplete());

    const CustomProperties& properties = read.model.playerModel.inventory.inventory.at(0)->customProperties;
    CHECK(properties.Get<int>("Level") == 3);
    CHECK(properties.Get<HangarId>("CurrentHangar") == HangarId(2, 1));
    CHECK(properties.Get<std::int64_t>("BoostEndTime") == (std::int64_t{1} << 62 | 7));
    CHECK(properties.Get<bool>("IsNew") == true);
    CHECK(properties.Get<std::string>("Note") == "a|b");
    CHECK_FALSE(properties.Get<float>("Level"));
    CHECK_FALSE(properties.Get<int>("Missing"));
}

TEST_CASE("a hangar has one record, made when it is first asked for")
{
    const ExpectedErrors errors{"A second record of the hangar P0H0 is dropped"};
    GameSaveModel model;
    const HangarRules before = Rules();
    Rules().seasonStartLevel = [](HangarId) { return 4; };
    const auto first = model.GetGameInfo(HangarId::FirstHangar);
    const auto season = model.GetGameInfo(HangarId(1000, 2));
    Rules() = before;
    CHECK(first->level == 2);
    CHECK(season->level == 4);
    CHECK(model.GetGameInfo(HangarId::FirstHangar) == first);
    CHECK(first->saveId != season->saveId);

    model.ReplaceGameInfo(CreateGameInfoModel(HangarId::FirstHangar));
    CHECK(model.GameInfoModels().size() == 2);
    CHECK(model.GameInfoModels()[0]->hangarId == HangarId::FirstHangar);
    CHECK(model.GameInfoModels()[0] != first);

    REQUIRE(engine::FromJson(
        R"({"Version":{"versionText":"1.48.0"},"gameInfoModelsList":[{"Level":5},{"Level":6},{"HangarId":{"planet":1}}],)"
        R"("GameSessionModel":{"ArtifactResourceProgressModel":{"resources":[{"id":3}]}}})",
        model));
    CHECK(model.GameInfoModels().size() == 2);
    CHECK(model.GetGameInfo(HangarId::FirstHangar)->level == 5);
    const auto& resources = model.gameSessionModel.artifactResourceProgressModel;
    CHECK(resources.resources.size() == 6);
    CHECK(resources.GetById(ArtifactResource::AlienPart).upgradeCount == 0);
}

TEST_CASE("closed seasons are kept: all that are still to come, and the last few that are over")
{
    SeasonEventModel seasons;
    REQUIRE(engine::FromJson(
        R"({"closed":{"season":{"seasonId":"of an older save","endTimeUtc":{"value":1}}}})", seasons));
    const auto close = [&](const std::string& id, double daysToItsEnd) {
        ClosedSeasonModel closed;
        closed.season->seasonId = id;
        closed.season->endTimeUtc = engine::UtcNow().AddDays(daysToItsEnd);
        seasons.Close(closed);
    };
    const auto named = [now = engine::UtcNow()](const std::string& id) {
        return SeasonEventInfo{.seasonId = id, .endTimeUtc = now};
    };
    const auto find = [&](const std::string& id) { return seasons.FindClosed(named(id)); };
    close("to come", 100);
    for (const char* id : {"1", "2", "3"}) {
        close(id, -1);
    }
    seasons = engine::Clone(seasons);
    CHECK(find("of an older save"));
    close("4", -1);
    CHECK_FALSE(find("of an older save"));
    CHECK(find("to come"));
    CHECK(seasons.TakeClosed(named("1"))->season->seasonId == "1");
    CHECK_FALSE(find("1"));
    CHECK(find("4"));
}

TEST_CASE("a save knows its version also when one of its places is damaged")
{
    const char* const session = R"("GameSessionModel":{"Version":{"versionText":"1.40.0"}})";
    GameSaveModel model;
    REQUIRE(engine::FromJson("{" + std::string(session) + R"(,"gameInfoModelsList":[{}]})", model));
    CHECK(model.Version() == foundation::SemanticVersion(1, 40, 0));
    CHECK_FALSE(engine::FromJson("{}", model)); // that is no save at all
}
