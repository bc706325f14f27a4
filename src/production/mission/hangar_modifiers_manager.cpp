#include "production/mission/hangar_modifiers_manager.h"

#include "engine/data/fields.h"
#include "foundation/number/mathp.h"

#include <array>
#include <utility>

namespace production {

using economy::HangarModifiers;

namespace {

// Below one, these are discounts.
constexpr std::array Prices{
    &HangarModifiers::platformUpgradeCost, &HangarModifiers::delivererUpgradeCost,
    &HangarModifiers::elevatorUpgradeCost, &HangarModifiers::overallUpgradeCost,
    &HangarModifiers::buildGoal,           &HangarModifiers::fuelGoal,
    &HangarModifiers::payloadCost,
};

constexpr std::array Probabilities{&HangarModifiers::dropItemProbability,
                                   &HangarModifiers::dropItemFuelProbability};

HangarModifiers Combine(const HangarModifiers& a, const HangarModifiers& b)
{
    HangarModifiers sum = a;
    std::array<const float*, sizeof(HangarModifiers) / sizeof(float)> others{};
    std::size_t index = 0;
    engine::ForEachField(b, [&](std::string_view, const float& value) { others[index++] = &value; });
    index = 0;
    engine::ForEachField(sum, [&](std::string_view, float& value) {
        value = foundation::Mathp::SumMultipliers(value, *others[index++]);
    });
    // Added up, two discounts would make a price dearer.
    for (const auto price : Prices) {
        if (a.*price < 1 && b.*price < 1) {
            sum.*price = a.*price * b.*price;
        }
    }
    for (const auto probability : Probabilities) {
        sum.*probability = a.*probability + b.*probability;
    }
    return sum;
}

} // namespace

void HangarModifiersManager::Update(Sources to)
{
    subscriptions.Clear();
    sources = std::move(to);
    for (ModifierSource* source : sources) {
        subscriptions += source->OnChange.Subscribe([this] { EvaluateModifiers(); });
    }
    EvaluateModifiers();
}

void HangarModifiersManager::EvaluateModifiers()
{
    HangarModifiers sum;
    for (const ModifierSource* source : sources) {
        sum = Combine(sum, source->Modifiers());
    }
    Change(sum);
}

} // namespace production
