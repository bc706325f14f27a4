/*
 * Asks a question and reports the answer: a button leads to Confirm or Cancel, which first raises
 * its event and then closes the popup. OnClosed passes the end on to whoever waits for it, and
 * OnLeft removes the object if that is wanted.
 */
#include "ui/popups/confirmation_popup.h"

#include "engine/ui/registry.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(ConfirmationPopup);

void ConfirmationPopup::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Title", titleText);
    parts.Bind("Body", bodyText);
    parts.Bind("Confirm", confirmButton);
    // Looked up rather than bound, since a layout may lack them; later code tests both before use.
    cancelButton = parts.Find<engine::ui::Button>("Cancel");
    closeButton = parts.Find<engine::ui::Button>("Close");
}

void ConfirmationPopup::OnCreate()
{
    confirmButton->OnClick.Always([this] {
        // A confirmation doesn't count until the popup was seen. Cancelling has no such condition.
        if (WasSeen()) {
            Confirm();
        }
    });
    for (const auto& button : {cancelButton, closeButton}) {
        if (button) {
            button->OnClick.Always([this] { Cancel(); });
        }
    }
}

void ConfirmationPopup::SetTexts(std::string_view title, std::string_view body)
{
    titleText->SetText(title);
    bodyText->SetText(body);
}

void ConfirmationPopup::SetAnswers(std::string_view confirm, std::string_view cancel)
{
    for (const auto& [button, words] : {std::pair{confirmButton, confirm}, std::pair{cancelButton, cancel}}) {
        if (button) {
            // Empty words hide a button, and later words bring it back.
            button->Owner().SetActive(!words.empty());
            if (!words.empty()) {
                button->Owner().Find<engine::ui::Text>()->SetText(words);
            }
        }
    }
}

void ConfirmationPopup::Confirm()
{
    OnConfirm();
    Close();
}

void ConfirmationPopup::Cancel()
{
    OnCancel();
    Close();
}

void ConfirmationPopup::OnClosed()
{
    OverlayedCloseableUI::OnClosed();
    backKeyLock.End();
    // Emptied before the call, so one callback is told once, even if it leads back here.
    if (const auto tell = std::exchange(onClosed, {})) {
        tell();
    }
}

void ConfirmationPopup::OnLeft()
{
    if (DestroyOnClose) {
        Owner().Destroy();
    }
}

} // namespace ui
