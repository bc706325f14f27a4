#pragma once

#include "economy/currency/currency.h"
#include "engine/ui/picture.h"
#include "ui/popups/confirmation_popup.h"

namespace ui {

/// Asks before something is paid. Whoever can't pay is told what is missing instead. Paying is the caller's
/// matter.
class CurrencyConfirmationUI : public ConfirmationPopup {
public:
    using Action = std::function<void()>;
    using Cost = std::function<economy::Currency()>;

    /// The price is asked for again all the time. However the question is closed, one of the actions tells.
    void ShowConfirmation(std::string_view title, std::string_view body, Cost cost, Action onConfirm,
                          Action onCancel = {}, Action onNoMoney = {});

    void Bind(engine::ui::Parts& parts);
    void OnUpdate() override { ShowPrice(); }
    void Confirm() override;
    void OnClosed() override;

private:
    void ShowPrice() const;

    Cost cost;
    Action confirmed;
    Action cancelled;
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> price;
};

} // namespace ui
