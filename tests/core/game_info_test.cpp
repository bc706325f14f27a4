#include "core/game_info.h"
#include "core/save/hangar_models.h"
#include "core/save/hangar_rules.h"

#include <doctest/doctest.h>

using namespace core;
using foundation::Number;

TEST_CASE("a hangar's run-time state changes the saved record itself")
{
    const auto model = std::make_shared<GameInfoModel>(HangarId(1, 0));
    GameInfo info(model);
    CHECK(info.RealLevel() == 0);
    CHECK_FALSE(info.HasVisitedHangar());
    CHECK_FALSE(info.HasBoughtPayload());

    for (int i = 0; i < 4; ++i) {
        info.AddFloor();
    }
    info.Floors()[1]->locked = false;
    CHECK(info.GetUnlockedFloorCount() == 1);
    const std::shared_ptr<Floor> removed = info.Floors()[2];
    info.RemoveFloor(*removed);
    CHECK(info.FloorCount() == 3);
    CHECK(info.AddFloor()->floorNumber == 3);
    CHECK(removed->floorNumber == 2);

    info.UpdateLastVisitedDate();
    info.LevelUp();
    CHECK(model->HasVisitedHangar());
    CHECK(model->level == 3);
}

TEST_CASE("a season counts whole steps, and the payload as one more")
{
    const auto model = std::make_shared<GameInfoModel>(HangarId(1000, 0));
    GameInfo info(model);
    const HangarRules before = Rules();
    Rules().buildGoal = [](HangarId hangar, int mission) { return Number(hangar.planet + mission); };
    info.UpdateRocketBuildObjective();
    Rules() = before;
    CHECK(info.SeasonGoalObjective() == 1001);
    model->currentRocketBuildObjective->current = Number(4.9);
    CHECK(info.SeasonCurrentObjective() == 4);
    model->currentObjective->state = ObjectiveStateEnum::RocketLaunchObjectiveState;
    CHECK(info.SeasonCurrentObjective() == 5);
    model->currentRocketBuildObjective->goal = Number::Infinity;
    CHECK(info.SeasonGoalObjective() == std::numeric_limits<int>::max());
}

TEST_CASE("researches that have become available join the list once")
{
    GlobalResearchModel model;
    const ResearchUnlock rows[] = {{ResearchId::HighTorque, HangarId(1, 0)},
                                   {ResearchId::DogTricks, HangarId(0, 0)},
                                   {ResearchId::Teamwork, HangarId(2, 0)}};
    for (int i = 0; i < 2; ++i) {
        model.LoadResearches(rows, HangarId(1, 3));
    }
    REQUIRE(model.researches.size() == 2);
    CHECK(model.researches[0]->researchId == ResearchId::HighTorque);
    CHECK(model.researches[1]->researchId == ResearchId::DogTricks);
}
