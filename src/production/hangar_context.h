#pragma once

#include "core/hangar_id.h"
#include "engine/event/event.h"
#include "engine/scene/component.h"
#include "foundation/number/number.h"

#include <glm/vec3.hpp>

#include <functional>
#include <vector>

namespace production {

class DelivererWorkArea;
class ElevatorWorkArea;
class EngineerWorkArea;
class HangarModifiersManager;
class SuperWorker;

// What the work areas of one hangar share: its leader, its bonuses, its money, and each other. Sits at the
// root of the hangar; whoever lays the hangar out fills it in.
class HangarContext : public engine::Component {
public:
    core::HangarId id;

    HangarModifiersManager* hangarModifiers = nullptr;
    HangarModifiersManager* globalModifiers = nullptr;

    // Takes the price from the player, who sees it leave from the given place. False when he can't pay.
    std::function<bool(const foundation::Number& price, const glm::vec3& from)> spend;

    SuperWorker* superWorker = nullptr;
    // The leader who now sits in the hangar.
    engine::Event<SuperWorker&> OnSuperWorkerChanged;

    engine::Ref<DelivererWorkArea> deliverer;
    engine::Ref<ElevatorWorkArea> elevator;
    std::vector<engine::Ref<EngineerWorkArea>> engineers; // lowest floor first

    // False once the mission is over: then nobody starts a new round.
    std::function<bool()> isProducing = [] { return true; };
    // False until the tutorial has had the player hire an engineer.
    std::function<bool()> hasHiredEngineer = [] { return true; };
    // The batteries' factor on all income.
    std::function<float()> incomeMultiplier = [] { return 1.0f; };
};

} // namespace production
