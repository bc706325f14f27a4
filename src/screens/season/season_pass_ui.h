#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "ui/framework/closeable.h"
#include "ui/hud/persistent_ui.h"

namespace ui {

/// Sells the season's pass.
class SeasonPassUI : public OverlayedCloseableUI, public HudScreen {
public:
    void Bind(engine::ui::Parts& parts);
    void Connect(PersistentUI& hud) override;
    void Appear() override;

private:
    void ShowPrice() const;

    engine::Ref<engine::ui::Text> description;
    engine::Ref<engine::Object> examples;
    engine::Ref<engine::ui::Button> buy;
    engine::Ref<engine::ui::Text> price;
};

} // namespace ui
