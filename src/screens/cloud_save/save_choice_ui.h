#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "ui/framework/closeable.h"
#include "ui/hud/persistent_ui.h"

namespace core {
struct GameSaveFile;
}

namespace ui {

/// The player has two saves, one here and one in the cloud, and says which he plays on with. It stays until
/// he has.
class SaveChoiceUI : public OverlayedCloseableUI, public HudScreen {
public:
    void Bind(engine::ui::Parts& parts);
    void Connect(PersistentUI& hud) override;
    void OnCreate() override;
    bool EnableOverlayClose() const override { return false; }

private:
    void Ask();
    void Confirm(bool keepsCloud);

    engine::Ref<engine::ui::Button> here;
    engine::Ref<engine::ui::Button> cloud;
};

} // namespace ui
