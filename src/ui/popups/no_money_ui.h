#pragma once

#include "core/types/currency_type.h"
#include "ui/popups/confirmation_popup.h"

namespace ui {

/// Tells that a currency is missing, and where to get more of it.
class NoMoneyUI : public ConfirmationPopup {
public:
    using Action = std::function<void()>;

    /// `onConfirm` is told when the player has pressed the button, `onCancel` of every other way out.
    void Show(core::CurrencyType missing, Action onConfirm = {}, Action onCancel = {});

    void Confirm() override;
    void OnClosed() override;

private:
    core::CurrencyType currency{};
    Action confirmed;
    Action cancelled;
};

} // namespace ui
