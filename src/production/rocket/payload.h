#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "foundation/number/number.h"

#include <glm/vec3.hpp>

namespace production {

class Mission;

/// Sells what the rocket is to carry. The rocket isn't finished without it.
class Payload : public engine::Component {
public:
    engine::Event<> OnUpgradeCostChanged;
    engine::Event<> OnPayloadBought;
    engine::Event<> OnPayloadDestroyed;

    void Setup(Mission& itsMission);

    foundation::Number Cost() const;
    /// In hard currency; 0 where it isn't sold for that.
    int HardCurrencyCost() const;
    /// False, and nothing is paid, without the money or when the mission is past its payload.
    bool BuyPayload();
    bool BuyPayloadHardCurrency(const glm::vec3& spentFrom);

    void OnDestroy() override { OnPayloadDestroyed(); }

private:
    bool IsForSale() const;
    void OnPurchase();

    engine::Ref<Mission> mission;
};

} // namespace production
