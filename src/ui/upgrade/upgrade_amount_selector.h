#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"

#include <array>

namespace production {
class BaseWorkArea;
}

namespace ui {

/// The row of buttons that chooses how many levels one purchase buys.
class UpgradeAmountSelector : public engine::Component {
public:
    static constexpr int MAX_AMOUNT = -1; // as many as the player can pay
    static constexpr int RocketsToUnlock = 2;

    engine::Event<int> OnUpgradeAmountChanged;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnDisable() override { following.Clear(); }

    void Setup(production::BaseWorkArea& area);
    int CurrentUpgradeAmount() const { return Amounts[chosen]; }
    void SetInteractable(bool active) const;

private:
    static constexpr std::array Amounts{1, 10, 50, MAX_AMOUNT};
    void Choose(std::size_t amount);
    void EvaluateMaxAmount(production::BaseWorkArea& area) const;

    std::array<engine::Ref<engine::ui::Button>, Amounts.size()> buttons;
    engine::Subscriptions following;
    std::size_t chosen = 0;
};

} // namespace ui
