#pragma once

#include "economy/currency/currency.h"
#include "engine/scene/component.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

#include <string>
#include <string_view>

namespace ui {

/// A place on a screen that shows one thing the player owns or wins. Boosts have their strength written on
/// them.
class ItemIcon : public engine::Component {
public:
    void ShowItem(std::string_view itemId);
    /// Also for the boosts of the roulette and the space dog, which are no items.
    void ShowBoost(std::string_view boostId, float multiplier);
    void ShowCurrency(const economy::Currency& amount);
    void ShowPicture(const std::string& source);

    void Bind(engine::ui::Parts& parts);

private:
    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Text> strength;
};

} // namespace ui
