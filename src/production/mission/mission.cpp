#include "production/mission/mission.h"

#include "core/session.h"
#include "economy/balance/balance_database.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "production/areas/bottlenecks.h"
#include "production/areas/work_areas.h"
#include "production/chain.h"
#include "production/leaders/collection_center.h"
#include "production/leaders/leader_actor.h"
#include "production/leaders/super_worker_manager.h"
#include "production/mission/mission_events.h"
#include "production/rocket/payload.h"
#include "production/rocket/rocket_manager.h"
#include "production/rocket/rocket_transport.h"
#include "production/view/hangar_scenery.h"
#include "production/view/place.h"

#include <algorithm>

namespace production {

namespace {

constexpr float DeckHeight = 0.6f; // of the rocket's transport
constexpr glm::vec3 LeaderPlace{3.9f, -FloorHeight, -2.4f};

} // namespace

void Mission::Build()
{
    const int height = std::clamp(info->Level(), MinimumTowerHeight, core::GameInfo::MaximumFloors);
    LayOutChain(*this, height - 1);
    // The record has always held one floor more than the tower.
    const int wanted = std::min(info->FloorCount() + height - 1, height);
    while (info->FloorCount() < wanted) {
        info->AddFloor();
    }
    scenery = Owner().Add<HangarScenery>();
    scenery->Setup(*this);
    SetUpChain(*this);
    scenery->Refresh(false);
    AddRocket();
    AddPayload();
    AddLeader();
    AddBottlenecks();
}

void Mission::AddRocket()
{
    const core::HangarId hangar = info->HangarId();
    engine::Object& platform = engine::Object::Create("Transport", &Owner());
    platform.SetPosition({0, -FloorHeight, 1});
    platform.Add<engine::ModelRenderer>("transport", Place::Of(hangar).row);
    transport = platform.Add<RocketTransport>();

    engine::Object& stand = engine::Object::Create("Rocket", &platform);
    stand.SetPosition({0, DeckHeight, 0});
    rocket = stand.Add<RocketManager>();
    rocket->Setup(*objectives, TotalFloorCount(), balance->GetHangarBalance(hangar)->generatedResource);

    EngineerWorkArea& first = *engineers.front();
    if (first.IsLocked()) {
        transport->MoveToUnderConstructionPosition();
        first.OnUnlock.Always([this] { transport->MoveToConstructionTower(); });
    }
}

void Mission::AddPayload()
{
    if (!objectives->IsIn(core::RocketBuildObjectiveStateEnum::PayloadBuildObjectiveState)) {
        return;
    }
    engine::Object& sale = engine::Object::Create("Payload", &Owner());
    sale.SetPosition({0, FloorHeight * static_cast<float>(TotalFloorCount()), 0});
    payload = sale.Add<Payload>();
    payload->Setup(*this);
    payload->OnPayloadBought.Always([this] {
        events->OnPayloadBought();
        payload->Owner().Destroy();
        payload = nullptr;
    });
}

void Mission::AddLeader()
{
    engine::Object& stage = engine::Object::Create("Leader", &Owner());
    stage.SetPosition(LeaderPlace);
    leader = stage.Add<SuperWorkerActor>();
    leader->Setup(*this);
    leader->OnClick.Always([] { core::Get<CollectionCenter>().Open(); });
}

void Mission::AddBottlenecks()
{
    bottlenecks = Owner().Add<Bottlenecks>();
    bottlenecks->Follow(*this);
    bottlenecks->OnBottleneckStateChanged.Always([this](core::Workstation, bool) {
        info->SetProductionBottlenecked(bottlenecks->IsBottlenecking(core::Workstation::Elevator) ||
                                        bottlenecks->IsBottlenecking(core::Workstation::Deliverer));
    });
}

std::vector<BaseWorkArea*> Mission::WorkAreas() const
{
    std::vector<BaseWorkArea*> all{deliverer.Get(), elevator.Get()};
    for (const auto& area : engineers) {
        all.push_back(area.Get());
    }
    return all;
}

const economy::GameBalance& Mission::Terms() const
{
    return balance->GetGameBalance(info->HangarId(), info->RealLevel());
}

BaseWorkArea* Mission::FindWorkArea(const core::Floor& record) const
{
    if (&record == &elevator->FloorData()) {
        return elevator.Get();
    }
    if (&record == &deliverer->FloorData()) {
        return deliverer.Get();
    }
    const auto floor = static_cast<std::size_t>(record.floorNumber);
    return floor < engineers.size() ? engineers[floor].Get() : nullptr;
}

bool Mission::IsProducing() const
{
    return !objectives ||
           (objectives->IsActive() && !objectives->IsIn(core::ObjectiveStateEnum::MissionEndObjectiveState));
}

} // namespace production
