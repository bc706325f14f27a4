#pragma once

#include "economy/items/inventory.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

namespace ui {

/// Chests bring the leaders' cards: opens one that the player has kept, or leads to where they are sold.
class LootBoxCard : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

    /// Hidden while there is neither a chest nor a shop.
    void Setup();

private:
    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Button> open;
    engine::Ref<engine::ui::Text> verb;
};

} // namespace ui
