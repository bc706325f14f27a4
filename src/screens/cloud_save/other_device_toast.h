#pragma once

#include "engine/routine/routine.h"
#include "ui/hud/persistent_ui.h"

namespace ui {

/// Says for a moment that the game has come from another device as the player left it there.
class OtherDeviceToast : public engine::Component, public HudScreen {
public:
    void Connect(PersistentUI& hud) override;
    void OnEnable() override;

private:
    engine::Routine Show();
};

} // namespace ui
