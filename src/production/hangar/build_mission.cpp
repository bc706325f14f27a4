#include "production/hangar/build_mission.h"

#include "core/by_type.h"
#include "core/save/hangar_models.h"
#include "economy/balance/balance_database.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "production/crews/bottlenecks.h"
#include "production/crews/chain.h"
#include "production/crews/work_areas.h"
#include "production/leaders/collection_center.h"
#include "production/leaders/leader_manager.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"
#include "production/mission/place.h"
#include "production/rocket/payload.h"
#include "production/rocket/rocket_manager.h"
#include "production/rocket/rocket_transport.h"
#include "production/view/hangar_scenery.h"
#include "production/view/leader_actor.h"

#include <algorithm>

namespace production {

namespace {

constexpr int LowestTower = 2;
constexpr float DeckHeight = 0.6f; // of the rocket's transport
constexpr glm::vec3 LeaderPlace{3.9f, -FloorHeight, -2.4f};

void AddRocket(Mission& mission)
{
    const core::HangarId hangar = mission.info->HangarId();
    engine::Object& platform = engine::Object::Create("Transport", &mission.Owner());
    platform.SetPosition({0, -FloorHeight, 1});
    platform.Add<engine::ModelRenderer>("transport", Place::Of(hangar).row);
    mission.transport = platform.Add<RocketTransport>();

    engine::Object& stand = engine::Object::Create("Rocket", &platform);
    stand.SetPosition({0, DeckHeight, 0});
    mission.rocket = stand.Add<RocketManager>();
    mission.rocket->Setup(*mission.objectives, mission.TotalFloorCount(),
                          mission.balance->GetHangarBalance(hangar)->generatedResource);

    EngineerWorkArea& first = *mission.engineers.front();
    if (first.IsLocked()) {
        mission.transport->MoveToUnderConstructionPosition();
        first.OnUnlock.Always([&mission] { mission.transport->MoveToConstructionTower(); });
    }
}

void AddPayload(Mission& mission)
{
    if (!mission.objectives->IsIn(core::RocketBuildObjectiveStateEnum::PayloadBuildObjectiveState)) {
        return;
    }
    engine::Object& sale = engine::Object::Create("Payload", &mission.Owner());
    sale.SetPosition({0, FloorHeight * static_cast<float>(mission.TotalFloorCount()), 0});
    mission.payload = sale.Add<Payload>();
    mission.payload->Setup(mission);
    mission.payload->OnPayloadBought.Always([&mission] {
        mission.events->OnPayloadBought();
        mission.payload->Owner().Destroy();
        mission.payload = nullptr;
    });
}

void AddLeader(Mission& mission)
{
    engine::Object& stage = engine::Object::Create("Leader", &mission.Owner());
    stage.SetPosition(LeaderPlace);
    mission.leader = stage.Add<SuperWorkerActor>();
    mission.leader->Setup(mission);
    mission.leader->OnClick.Always([] { core::Get<CollectionCenter>().Open(); });
}

void AddBottlenecks(Mission& mission)
{
    mission.bottlenecks = mission.Owner().Add<Bottlenecks>();
    mission.bottlenecks->Follow(mission);
    mission.bottlenecks->OnBottleneckStateChanged.Always([&mission](core::Workstation, bool) {
        mission.info->SetProductionBottlenecked(
            mission.bottlenecks->IsBottlenecking(core::Workstation::Elevator) ||
            mission.bottlenecks->IsBottlenecking(core::Workstation::Deliverer));
    });
}

} // namespace

void BuildMission(Mission& mission)
{
    const int height = std::clamp(mission.info->Level(), LowestTower, core::GameInfoModel::MaximumFloors);
    LayOutChain(mission, height - 1);
    // The record has always held one floor more than the tower.
    const int wanted = std::min(mission.info->FloorCount() + height - 1, height);
    while (mission.info->FloorCount() < wanted) {
        mission.info->AddFloor();
    }
    mission.scenery = mission.Owner().Add<HangarScenery>();
    mission.scenery->Setup(mission);
    SetUpChain(mission);
    mission.scenery->Refresh(false);
    AddRocket(mission);
    AddPayload(mission);
    AddLeader(mission);
    AddBottlenecks(mission);
}

} // namespace production
