#pragma once

#include "core/workstation.h"
#include "engine/event/event.h"
#include "engine/scene/component.h"

namespace core {
struct Floor;
}

namespace production {
class BaseWorkArea;
class HangarContext;
class HangarScenery;
class Payload;
class RocketManager;
class RocketTransport;
class SuperWorkerActor;
} // namespace production

namespace production {
class ObjectiveManager;
}

namespace game {

/// Lays out the hangar of one mission beside the context on the same object: the work areas, the tower around
/// them, the payload's floor and the rocket. The tower is as high as the mission's level.
class MissionBuilder : public engine::Component {
public:
    static constexpr int MinimumConstructionTowerSize = 2;

    engine::Event<production::BaseWorkArea&, int> OnFloorUpgraded;
    engine::Event<production::BaseWorkArea&> OnWorkAreaUnlocked;
    engine::Event<core::Workstation> OnWorkBenchDepleted;
    engine::Event<> OnPayloadBought;
    /// A work area has passed milestones, which pay hard currency.
    engine::Event<production::BaseWorkArea&, int> OnMilestonesPassed;

    void BuildMission(production::ObjectiveManager& objectives);

    production::HangarContext& Context() const { return *context; }
    production::HangarScenery& Scenery() const { return *scenery; }
    production::RocketManager& Rocket() const { return *rocket; }
    production::RocketTransport& Transport() const { return *transport; }
    production::SuperWorkerActor& LeaderActor() const { return *leader; }
    /// None once it is bought.
    production::Payload* Payload() const { return payload.Get(); }
    /// Storeys, the payload's among them.
    int TotalFloorCount() const;
    /// The work area of a saved record, or none.
    production::BaseWorkArea* FindWorkArea(const core::Floor& record) const;

private:
    void Follow(production::BaseWorkArea& area);
    void AddRocket(production::ObjectiveManager& objectives);
    void AddPayload(production::ObjectiveManager& objectives);

    engine::Ref<production::HangarContext> context;
    engine::Ref<production::HangarScenery> scenery;
    engine::Ref<production::RocketManager> rocket;
    engine::Ref<production::RocketTransport> transport;
    engine::Ref<production::Payload> payload;
    engine::Ref<production::SuperWorkerActor> leader;
};

} // namespace game
