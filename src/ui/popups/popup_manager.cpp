#include "ui/popups/popup_manager.h"

#include "core/session.h"
#include "engine/ui/canvas.h"
#include "engine/ui/picture.h"
#include "engine/ui/templates.h"
#include "foundation/text/localization.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/popups/confirmation_popup.h"

namespace ui::PopupManager {

namespace {

engine::Object& Container(int sortingOrder)
{
    static engine::Ref<engine::ui::Canvas> container; // goes with the game that it belongs to
    if (!container) {
        container =
            engine::ui::Templates::Make("ui/popups/popup_manager", &core::GameSession::Current()->Context())
                .Get<engine::ui::Canvas>();
    }
    container->SetOrder(sortingOrder);
    return container->Owner();
}

ConfirmationPopup& Make(const char* which, const std::string& title, const std::string& body,
                        int sortingOrder)
{
    auto& popup =
        *engine::ui::Templates::Make(which, &Container(sortingOrder), false).Get<ConfirmationPopup>();
    popup.DestroyOnClose = true;
    popup.closeEverythingOnTop = false; // its answer may ask the next question
    popup.SetTexts(title, body);
    return popup;
}

/// Only its button takes it away.
void WaitForAnswer(ConfirmationPopup& popup)
{
    popup.overlayCloses = false;
    popup.SetCanClose(false);
    popup.OnConfirm.Always([&popup] { popup.SetCanClose(true); });
}

void Subscribe(engine::Event<>& event, const Action& action)
{
    if (action) {
        event.Always(action);
    }
}

constexpr const char* Plain = "ui/popups/confirmation";

} // namespace

void DisplayDialog(const std::string& title, const std::string& body, int sortingOrder, const Action& onClose)
{
    ConfirmationPopup& popup = Make(Plain, title, body, sortingOrder);
    popup.SetAnswers(foundation::Translate("Main/generic_ok"));
    popup.onClosed = onClose;
    popup.Open();
}

void DisplayAlert(const std::string& title, const std::string& body, const Action& onConfirm,
                  const std::string& confirmText, int sortingOrder, const std::string& picture)
{
    ConfirmationPopup& popup =
        Make(picture.empty() ? Plain : "ui/popups/pictured_alert", title, body, sortingOrder);
    if (!picture.empty()) {
        popup.Owner().Child("Picture")->Get<engine::ui::Picture>()->SetSource(picture);
    }
    popup.SetAnswers(confirmText);
    WaitForAnswer(popup);
    Subscribe(popup.OnConfirm, onConfirm);
    popup.backKeyLock = CloseableUIManager::Current()->backKeyLocks.Hold();
    popup.Open();
}

void DisplayConfirmation(const std::string& title, const std::string& body, const Answer& confirm,
                         const Answer& cancel, int sortingOrder)
{
    ConfirmationPopup& popup = Make(Plain, title, body, sortingOrder);
    popup.SetAnswers(confirm.text, cancel.text);
    popup.overlayCloses = false;
    Subscribe(popup.OnConfirm, confirm.action);
    Subscribe(popup.OnCancel, cancel.action);
    popup.Open();
}

engine::Object& DisplayRewardedModal(const std::string& title, const std::string& body,
                                     const std::string& reward, const std::string& picture, int sortingOrder,
                                     const Action& onClose)
{
    ConfirmationPopup& popup = Make("ui/popups/rewarded_modal", title, body, sortingOrder);
    popup.Owner().Child("Reward")->Get<engine::ui::Text>()->SetText(reward);
    popup.Owner().Child("RewardIcon")->Get<engine::ui::Picture>()->SetSource(picture);
    WaitForAnswer(popup);
    popup.onClosed = onClose;
    popup.Open();
    return popup.Owner();
}

} // namespace ui::PopupManager
