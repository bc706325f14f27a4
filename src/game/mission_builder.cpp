#include "game/mission_builder.h"

#include "core/session.h"
#include "economy/balance/balance_database_provider.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "production/areas/bottlenecks.h"
#include "production/areas/work_areas.h"
#include "production/benches/work_bench.h"
#include "production/chain.h"
#include "production/hangar_context.h"
#include "production/leaders/leader_actor.h"
#include "production/mission/objective_manager.h"
#include "production/rocket/payload.h"
#include "production/rocket/rocket_manager.h"
#include "production/rocket/rocket_transport.h"
#include "production/view/hangar_scenery.h"
#include "production/view/place.h"
#include "screens/boost_hub/income_boost_floor.h"

#include <algorithm>

namespace game {

using production::BaseWorkArea;

namespace {

constexpr float DeckHeight = 0.6f; // of the rocket's transport
constexpr glm::vec3 LeaderPlace{3.9f, -production::FloorHeight, -2.4f};

} // namespace

void MissionBuilder::BuildMission(production::ObjectiveManager& objectives)
{
    context = Owner().Get<production::HangarContext>();
    core::GameInfo& info = objectives.GameInfo();
    const int height = std::clamp(info.Level(), MinimumConstructionTowerSize, core::GameInfo::MaximumFloors);
    production::LayOutChain(*context, height - 1);
    // The record has always held one floor more than the tower.
    const int wanted = std::min(info.FloorCount() + height - 1, height);
    while (info.FloorCount() < wanted) {
        info.AddFloor();
    }

    for (BaseWorkArea* area : context->WorkAreas()) {
        Follow(*area);
    }
    for (const auto& engineers : context->engineers) {
        engineers->WorkBenchSink()->OnChange.Always([this](const foundation::Number& income) {
            context->wallet->EarnSilent(income, economy::CurrencyEarnSource::Engineer);
        });
    }
    scenery = Owner().Add<production::HangarScenery>();
    scenery->Setup(*context);
    production::SetUpChain(*context);
    scenery->Refresh(false);
    ui::IncomeBoostFloor::Make(scenery->Top(), *context);
    AddRocket(objectives);
    AddPayload(objectives);
    engine::Object& stage = engine::Object::Create("Leader", &Owner());
    stage.SetPosition(LeaderPlace);
    leader = stage.Add<production::SuperWorkerActor>();
    leader->Setup(*context);

    auto& bottlenecks = Owner().Add<production::Bottlenecks>();
    bottlenecks.Follow(*context);
    bottlenecks.OnBottleneckStateChanged.Always([&bottlenecks, &info](core::Workstation, bool) {
        info.SetProductionBottlenecked(bottlenecks.IsBottlenecking(core::Workstation::Elevator) ||
                                       bottlenecks.IsBottlenecking(core::Workstation::Deliverer));
    });
}

void MissionBuilder::AddRocket(production::ObjectiveManager& objectives)
{
    const core::HangarId hangar = objectives.GameInfo().HangarId();
    engine::Object& platform = engine::Object::Create("Transport", &Owner());
    platform.SetPosition({0, -production::FloorHeight, 1});
    platform.Add<engine::ModelRenderer>("transport", production::Place::Of(hangar).row);
    transport = platform.Add<production::RocketTransport>();

    engine::Object& stand = engine::Object::Create("Rocket", &platform);
    stand.SetPosition({0, DeckHeight, 0});
    rocket = stand.Add<production::RocketManager>();
    const economy::HangarBalance* balance =
        economy::BalanceDatabaseProvider::GetBalanceInstance(hangar).GetHangarBalance(hangar);
    rocket->Setup(objectives, TotalFloorCount(), balance->generatedResource);

    production::EngineerWorkArea& first = *context->engineers.front();
    if (first.IsLocked()) {
        transport->MoveToUnderConstructionPosition();
        first.OnUnlock.Always([this] { transport->MoveToConstructionTower(); });
    }
}

void MissionBuilder::AddPayload(production::ObjectiveManager& objectives)
{
    if (!objectives.IsIn(core::RocketBuildObjectiveStateEnum::PayloadBuildObjectiveState)) {
        return;
    }
    engine::Object& sale = engine::Object::Create("Payload", &Owner());
    sale.SetPosition({0, production::FloorHeight * static_cast<float>(TotalFloorCount()), 0});
    payload = sale.Add<production::Payload>();
    payload->Setup(*context, objectives);
    payload->OnPayloadBought.Always([this] {
        OnPayloadBought();
        payload->Owner().Destroy();
        payload = nullptr;
    });
}

void MissionBuilder::Follow(BaseWorkArea& area)
{
    area.OnLevelUpgrade.Always([this, &area](int levels) { OnFloorUpgraded(area, levels); });
    area.OnMilestonesPassed.Always([this, &area](int reward) { OnMilestonesPassed(area, reward); });
    area.OnUnlock.Always([this, &area] { OnWorkAreaUnlocked(area); });
    area.OnWorkBenchDepleted.Always([this](core::Workstation station) { OnWorkBenchDepleted(station); });
}

int MissionBuilder::TotalFloorCount() const
{
    return static_cast<int>(context->engineers.size()) + 1;
}

BaseWorkArea* MissionBuilder::FindWorkArea(const core::Floor& record) const
{
    if (&record == &context->elevator->FloorData()) {
        return context->elevator.Get();
    }
    if (&record == &context->deliverer->FloorData()) {
        return context->deliverer.Get();
    }
    const auto floor = static_cast<std::size_t>(record.floorNumber);
    return floor < context->engineers.size() ? context->engineers[floor].Get() : nullptr;
}

} // namespace game
