#include "core/save/game_save_model.h"
#include "core/save/hangar_rules.h"
#include "core/save/ranges.h"
#include "engine/data/json.h"

#include <doctest/doctest.h>

#include <limits>

using namespace core;
using foundation::Number;

TEST_CASE("what a save holds beyond its range comes back to the nearest sound value")
{
    constexpr int lowest = std::numeric_limits<int>::min();
    constexpr int highest = std::numeric_limits<int>::max();
    GameSaveModel save;
    GameInfoModel& hangar = *save.GetGameInfo(HangarId::FirstHangar);
    GameSessionModel& session = save.gameSessionModel;
    const auto check = [&] {
        CheckRanges(save);
        const std::string sound = engine::ToJson(save);
        CheckRanges(save);
        CHECK(engine::ToJson(save) == sound);
    };

    session.totalRocketsLaunched = -1;
    save.analyticsModel.cratesEarned = highest;
    save.playerModel.hardCurrency.current = highest;
    save.playerModel.softCurrency.current = Number::Infinity;
    save.playerModel.seasonSoftCurrency.current = Number(-5);
    session.activeIncomeBoosts.push_back(std::make_shared<IncomeBoostActivation>());
    session.activeIncomeBoosts[0]->multiplier = std::numeric_limits<float>::infinity();
    session.activeIncomeBoosts[0]->hangar = HangarId::Invalid;
    session.tutorial.sequences.push_back(std::make_shared<TutorialSequenceModel>());
    hangar.level = lowest;
    hangar.floors.resize(40);
    for (auto& floor : hangar.floors) {
        floor = std::make_shared<Floor>(100);
    }
    check();
    CHECK(session.totalRocketsLaunched == 0);
    CHECK(save.analyticsModel.cratesEarned == 1'000'000'000);
    CHECK(save.playerModel.hardCurrency.current == highest);
    CHECK_FALSE(save.playerModel.softCurrency.current.IsInfinite());
    CHECK(save.playerModel.softCurrency.current > Number(1e300));
    CHECK(save.playerModel.seasonSoftCurrency.current == Number::Zero);
    CHECK(session.activeIncomeBoosts[0]->multiplier == 10'000);
    CHECK(hangar.level == GameInfoModel::MinimumLevel);
    REQUIRE(hangar.floors.size() == GameInfoModel::MaximumFloors);
    CHECK(hangar.floors[14]->floorNumber == 14);
    // What is "none" or without an end by design.
    CHECK(session.activeIncomeBoosts[0]->hangar == HangarId::Invalid);
    CHECK(session.tutorial.sequences[0]->lastCompletedStep == -1);
    CHECK(hangar.currentObjective->goal == Number::Infinity);

    hangar.level = highest;
    check();
    CHECK(hangar.level == GameInfoModel::MaximumLevel);
}

TEST_CASE("places and resources that this version doesn't know stay in the save, unused")
{
    const HangarRules before = Rules();
    Rules().exists = [](HangarId hangar) { return hangar.planet == 0 && hangar.hangar >= 0; };
    GameSaveModel save;
    KnownList<HangarId>& owned = save.gameSessionModel.availableHangars;
    REQUIRE(engine::FromJson(
        R"([{"planet":70,"hangar":1},{"planet":0,"hangar":1},{"planet":0,"hangar":-1},{"planet":0,"hangar":1}])",
        owned));
    save.gameSessionModel.currentHangar = HangarId(70, 1);
    auto& resources = save.gameSessionModel.artifactResourceProgressModel;
    REQUIRE(engine::FromJson(R"({"resources":[{"id":-1,"upgradeCount":3}]})", resources));
    CheckRanges(save);
    Rules() = before;
    CHECK(owned == KnownList<HangarId>{HangarId(0, 0), HangarId(0, 1)});
    CHECK(save.gameSessionModel.currentHangar == HangarId::FirstHangar);
    CHECK(
        engine::ToJson(owned) ==
        R"([{"planet":0,"hangar":0},{"planet":0,"hangar":1},{"planet":70,"hangar":1},{"planet":0,"hangar":-1}])");
    CHECK(resources.resources.size() == ArtifactResourceCount);
    CHECK(engine::ToJson(resources).ends_with(R"({"id":-1,"upgradeCount":3}]})"));
}
