#pragma once

#include "ui/popups/confirmation_popup.h"

namespace ui {

/// What the back key asks in the hangar when nothing else is open.
class QuitGameUI : public ConfirmationPopup {
public:
    using ConfirmationPopup::Open;
    /// Not while a rocket is on its way.
    void Open() override;
    void Confirm() override;
};

} // namespace ui
