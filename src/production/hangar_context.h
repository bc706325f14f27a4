#pragma once

#include "core/game_info.h"
#include "economy/currency/wallet.h"
#include "engine/scene/component.h"

#include <functional>
#include <vector>

namespace production {

class BaseWorkArea;
class DelivererWorkArea;
class ElevatorWorkArea;
class EngineerWorkArea;

/// What the work areas of one hangar share: its record, its money, and each other. Sits at the root of the
/// hangar; whoever lays the hangar out fills it in.
class HangarContext : public engine::Component {
public:
    core::GameInfo* info = nullptr;
    HangarModifiersManager* globalModifiers = nullptr;
    economy::NumberWallet* wallet = nullptr;
    economy::IntWallet* hardCurrencyWallet = nullptr;

    engine::Ref<DelivererWorkArea> deliverer;
    engine::Ref<ElevatorWorkArea> elevator;
    std::vector<engine::Ref<EngineerWorkArea>> engineers; // lowest floor first
    /// The deliverer, the elevator, then the floors from below.
    std::vector<BaseWorkArea*> WorkAreas() const;

    /// False once the mission is over: then goods wake nobody.
    std::function<bool()> isProducing = [] { return true; };
    /// From two thirds of the rocket on, it is fuel that everybody carries.
    std::function<bool()> isFuelPhase = [] { return false; };
    /// The batteries' factor on all income.
    std::function<float()> incomeMultiplier = [] { return 1.0f; };
};

} // namespace production
