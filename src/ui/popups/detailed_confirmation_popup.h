#pragma once

#include "economy/currency/currency.h"
#include "engine/ui/picture.h"
#include "ui/popups/confirmation_popup.h"

#include <optional>

namespace ui {

/// Asks before something with a name of its own is paid: a research, a skill, another mission. It opens for
/// everybody; who can't pay learns at the button what is missing.
class DetailedConfirmationPopup : public ConfirmationPopup {
public:
    void Bind(engine::ui::Parts& parts);
    void Setup(std::string_view elementName, std::function<void()> onConfirm,
               const economy::Currency& itsCost);
    void Confirm() override;

private:
    engine::Ref<engine::ui::Text> elementNameText;
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> price;
    std::function<void()> confirmed;
    std::optional<economy::Currency> cost;
};

} // namespace ui
