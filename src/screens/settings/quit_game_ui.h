#pragma once

#include "ui/hud/persistent_ui.h"
#include "ui/popups/confirmation_popup.h"

namespace ui {

/// What the back key asks in the hangar when nothing else is open.
class QuitGameUI : public ConfirmationPopup, public HudScreen {
public:
    void Connect(PersistentUI& hud) override;
    using ConfirmationPopup::Open;
    /// Not while a rocket is on its way.
    void Open() override;
    void Confirm() override;
};

} // namespace ui
