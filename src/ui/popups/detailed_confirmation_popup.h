#pragma once

#include "economy/currency/currency.h"
#include "engine/ui/picture.h"
#include "ui/popups/confirmation_popup.h"

#include <optional>

namespace ui {

/// Asks before something with a name of its own is paid: a research, a skill, another mission. It opens for
/// everybody; who can't pay learns at the button what is missing. What costs nothing is only confirmed.
class DetailedConfirmationPopup : public ConfirmationPopup {
public:
    /// The HUD's, with other words each time.
    static DetailedConfirmationPopup& Get();

    void Bind(engine::ui::Parts& parts);
    /// `note` stands below the question.
    void Setup(std::string_view elementName, std::function<void()> onConfirm,
               const economy::Currency& itsCost, std::string_view note = {});
    void Confirm() override;
    bool EnableOverlayClose() const override { return false; }

private:
    engine::Ref<engine::ui::Text> elementNameText;
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> price;
    engine::Ref<engine::ui::Text> noteText;
    std::function<void()> confirmed;
    std::optional<economy::Currency> cost;
};

} // namespace ui
