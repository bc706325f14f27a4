#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "ui/widgets/toggle_group.h"

namespace ui {

/// The row of buttons that chooses how many levels one purchase buys.
class UpgradeAmountSelector : public engine::Component {
public:
    static constexpr int MaxAmount = -1; // as many as the player can pay

    engine::Event<int> OnUpgradeAmountChanged;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

    void Setup();
    /// What the last button would buy now.
    void ShowMaxAmount(int levels) const;
    int CurrentUpgradeAmount() const;
    void SetInteractable(bool active) const;

private:
    engine::Ref<ToggleGroup> toggles;
    engine::Ref<engine::ui::Text> maxText;
};

} // namespace ui
