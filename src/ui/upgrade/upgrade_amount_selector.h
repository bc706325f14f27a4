#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "ui/widgets/toggle_group.h"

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
    int CurrentUpgradeAmount() const;
    void SetInteractable(bool active) const;

private:
    void EvaluateMaxAmount(production::BaseWorkArea& area) const;

    engine::Ref<ToggleGroup> toggles;
    engine::Ref<engine::ui::Text> maxText;
    engine::Subscriptions following;
};

} // namespace ui
