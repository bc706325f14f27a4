#pragma once

#include "economy/currency/currency.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

#include <optional>

namespace ui {

/// What a button costs, in the colour of its currency. Grey while the player can't pay, except for Space
/// Cash: a tap on that leads to where it is sold. Where gems or skill points are missing, a tap tells how to
/// earn them.
class PriceUI : public engine::Component {
public:
    void SetCost(const economy::Currency& cost);

    void Bind(engine::ui::Parts& parts);
    void OnEnable() override;
    void OnDisable() override { subscriptions.Clear(); }

private:
    void FollowWallet();
    void Refresh();

    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> price;
    std::optional<economy::Currency> cost;
    std::optional<bool> wasPayable;
};

} // namespace ui
