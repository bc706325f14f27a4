#pragma once

#include "economy/currency/wallet.h"
#include "engine/scene/component.h"
#include "production/mission/hangar.h"
#include "production/mission/objective_manager.h"

#include <optional>
#include <vector>

namespace economy {
class BalanceDatabase;
class GameBalance;
} // namespace economy

namespace production {

class BaseWorkArea;
class Bottlenecks;
class DelivererWorkArea;
class ElevatorWorkArea;
class EngineerWorkArea;
class HangarScenery;
class MissionEvents;
class Payload;
class RocketManager;
class RocketTransport;
class SuperWorkerActor;

/// One mission of the hangar on screen: its record, its money, its tables, and all who take part in it. It
/// sits at the root of the hangar's scene, and each rocket has a new one. Found by
/// core::Find<production::Mission>().
class Mission : public engine::Component {
public:
    // Whoever makes the mission fills these in.
    Hangar* info = nullptr;
    HangarModifiersManager* globalModifiers = nullptr;
    economy::NumberWallet* wallet = nullptr;
    economy::IntWallet* hardCurrencyWallet = nullptr;
    const economy::BalanceDatabase* balance = nullptr; // it keeps the tables that it began with
    MissionEvents* events = nullptr;
    /// None in a hangar that only works, without a rocket to build.
    std::optional<ObjectiveManager> objectives;

    engine::Ref<DelivererWorkArea> deliverer;
    engine::Ref<ElevatorWorkArea> elevator;
    std::vector<engine::Ref<EngineerWorkArea>> engineers; // lowest floor first
    engine::Ref<Bottlenecks> bottlenecks;
    engine::Ref<HangarScenery> scenery;
    engine::Ref<RocketManager> rocket;
    engine::Ref<RocketTransport> transport;
    engine::Ref<Payload> payload; // none once it is bought
    engine::Ref<SuperWorkerActor> leader;

    /// What it asks of the player, and what it pays.
    const economy::GameBalance& Terms() const;
    /// Storeys, the payload's among them.
    int TotalFloorCount() const { return static_cast<int>(engineers.size()) + 1; }

    /// False once the mission is over: then goods wake nobody.
    bool IsProducing() const;
    /// The rocket has everything but its payload.
    bool AwaitsPayload() const { return payload && objectives->RocketBuild().IsComplete(); }
    /// From two thirds of the rocket on, it is fuel that everybody carries.
    bool IsFuelPhase() const { return objectives && objectives->IsFuelPhase(); }
};

} // namespace production
