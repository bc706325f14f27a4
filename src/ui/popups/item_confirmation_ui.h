#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "ui/feedback/item_icon.h"
#include "ui/framework/closeable.h"
#include "ui/widgets/boost_gain_text.h"

#include <functional>
#include <string_view>

namespace ui {

/// Asks before one of the player's things is used up.
class ItemConfirmationUI : public OverlayedCloseableUI {
public:
    void ShowConfirmation(std::string_view itemId, std::function<void()> onConfirm);
    engine::ui::Button& ConfirmButton() const { return *confirmButton; }

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

private:
    void Confirm();

    std::function<void()> confirmed;
    engine::Ref<engine::ui::Text> itemName;
    engine::Ref<ItemIcon> icon;
    engine::Ref<BoostGainText> gain;
    engine::Ref<engine::ui::Button> confirmButton;
    engine::Ref<engine::ui::Button> closeButton;
};

} // namespace ui
