#pragma once

#include "engine/base/lock.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "ui/framework/closeable.h"

#include <functional>
#include <string_view>

namespace ui {

/// A title, a sentence and one or two answers. Used as it is, and as the base of questions with more to show.
class ConfirmationPopup : public OverlayedCloseableUI {
public:
    engine::Event<> OnConfirm;
    engine::Event<> OnCancel;
    /// Told of every closing, whatever was answered.
    std::function<void()> onClosed;

    /// Made for one question; else it waits for the next.
    bool DestroyOnClose = false;
    /// Off for questions that need an answer.
    bool overlayCloses = true;
    /// Held while it is open, by questions that the back key mustn't answer.
    engine::Lock backKeyLock;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnClosed() override;
    void OnLeft() override;
    bool EnableOverlayClose() const override { return overlayCloses; }

    void SetTexts(std::string_view title, std::string_view body);
    /// An answer without words isn't offered.
    void SetAnswers(std::string_view confirm, std::string_view cancel = {});
    virtual void Confirm();
    void Cancel();

    engine::ui::Button& ConfirmButton() const { return *confirmButton; }

private:
    engine::Ref<engine::ui::Text> titleText;
    engine::Ref<engine::ui::Text> bodyText;
    engine::Ref<engine::ui::Button> confirmButton;
    engine::Ref<engine::ui::Button> cancelButton;
    engine::Ref<engine::ui::Button> closeButton;
};

} // namespace ui
