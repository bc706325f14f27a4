#include "core/save/hangar_rules.h"
#include "production/hangar_stage.h"
#include "production/mission/objective_manager.h"
#include "production/rocket/payload.h"
#include "production/rocket/rocket.h"
#include "production/rocket/rocket_manager.h"
#include "production/rocket/rocket_transport.h"

#include <doctest/doctest.h>

using namespace production;
using foundation::Number;
using enum core::ObjectiveStateEnum;
using enum core::RocketBuildObjectiveStateEnum;

namespace {

struct Building : HangarStage {
    Building() : HangarStage(1)
    {
        core::Rules().buildGoal = [](core::HangarId, int) { return Number(100); };
        mission.hardCurrencyWallet = &gems;
        objectives.Initialize();
    }
    ~Building() { core::Rules() = {}; }

    RocketManager& AddRocket()
    {
        auto& manager = engine::Object::Create("Rocket").Add<RocketManager>();
        manager.Setup(objectives, 2, core::ArtifactResource::Water);
        return manager;
    }

    core::HardCurrencyModel gemModel;
    economy::IntWallet gems{core::CurrencyType::Hard, gemModel};
    ObjectiveManager& objectives = mission.objectives.emplace(info);
};

} // namespace

TEST_CASE("The rocket grows with the goal, never shrinks, and is finished in time for the fuel")
{
    Building stage;
    Rocket& rocket = stage.AddRocket().Rocket();
    int celebrated = 0;
    rocket.OnNewStep.Always([&] { ++celebrated; });
    CHECK(rocket.CurrentStep() == 0);
    stage.objectives.ForceUpdateProgress(Number(35));
    CHECK(rocket.CurrentStep() == 5);
    stage.objectives.ForceUpdateProgress(Number(1));
    CHECK(celebrated == 1);
    stage.objectives.ResetProgress();
    stage.objectives.ForceUpdateProgress(Number(10));
    CHECK(rocket.CurrentStep() == 5);
    stage.objectives.ForceUpdateProgress(Number(45));
    CHECK(rocket.CurrentStep() == 8);
    stage.objectives.ForceUpdateProgress(Number(15));
    CHECK(rocket.IsFinished());

    // Whoever comes back finds it as it was, without a celebration.
    CHECK(stage.AddRocket().Rocket().IsFinished());
    CHECK(stage.info.RocketSave().level == 2);
}

TEST_CASE("The payload is sold once, in its phase, for either currency")
{
    Building stage;
    auto& payload = engine::Object::Create("Payload").Add<Payload>();
    payload.Setup(stage.mission);
    int bought = 0;
    payload.OnPayloadBought.Always([&] { ++bought; });
    CHECK_FALSE(payload.BuyPayload());
    CHECK_FALSE(payload.BuyPayloadHardCurrency({}));

    SUBCASE("soft currency")
    {
        stage.money.current = payload.Cost() * 2;
        CHECK(payload.BuyPayload());
    }
    SUBCASE("hard currency")
    {
        stage.gemModel.current = payload.HardCurrencyCost();
        CHECK(payload.BuyPayloadHardCurrency({}));
        CHECK(stage.gemModel.current == 0);
        stage.money.current = payload.Cost();
    }
    CHECK(stage.objectives.IsIn(BuildObjectiveState));
    const Number left = stage.money.current;
    CHECK_FALSE(payload.BuyPayload());
    CHECK(stage.money.current == left);
    CHECK(bought == 1);
}

TEST_CASE("The transport drives into the tower in two seconds, also when it is sent again")
{
    engine::World world;
    auto& transport = engine::Object::Create("Transport").Add<RocketTransport>();
    CHECK(transport.HasReachedDestination());
    transport.MoveToUnderConstructionPosition();
    CHECK_FALSE(transport.HasReachedDestination());
    int arrived = 0;
    transport.OnDestinationReached.Always([&] { ++arrived; });
    transport.MoveToConstructionTower();
    world.Step(1.5);
    transport.MoveToConstructionTower();
    world.Step(1.5);
    CHECK(arrived == 0);
    world.Step(0.6);
    CHECK(arrived == 1);
    CHECK(transport.HasReachedDestination());
    CHECK(transport.Owner().Position().x == RocketTransport::TowerX);
}
