#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "ui/framework/closeable.h"
#include "ui/hud/persistent_ui.h"

namespace ui {

/// What the player can choose for this device, and the ways to what lies outside the game.
class SettingsUI : public OverlayedCloseableUI, public HudScreen {
public:
    void Bind(engine::ui::Parts& parts);
    void Connect(PersistentUI& hud) override;
    void OnCreate() override;
    void OnEnable() override;

private:
    void ShowLinks();
    void ShowIdentity();

    engine::Ref<engine::ui::Button> closeButton;
    engine::Ref<engine::ui::Button> languageButton;
    engine::Ref<engine::ui::Text> language;
    engine::Ref<engine::ui::Text> version;
    engine::Ref<engine::Object> links;
    engine::Ref<engine::Object> reminders;
};

} // namespace ui
