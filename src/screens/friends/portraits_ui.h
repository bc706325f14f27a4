#pragma once

#include "engine/ui/parts.h"
#include "ui/framework/closeable.h"

namespace ui {

/// The player chooses among the portraits that he owns.
class PortraitsUI : public OverlayedCloseableUI {
public:
    void Bind(engine::ui::Parts& parts) { parts.Bind("Portraits", portraits); }
    void OnEnable() override;

private:
    void Mark();

    engine::Ref<engine::Object> portraits;
};

} // namespace ui
