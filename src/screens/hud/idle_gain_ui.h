#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "foundation/number/number.h"

namespace ui {

/// What the hangar earns a second. It jumps when an upgrade has raised it.
class IdleGainUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts) { parts.Bind("PerSecond", label); }
    void OnCreate() override;
    void OnEnable() override { Setup(); }
    void OnDisable() override { subscriptions.Clear(); }

    /// Returns whether it has risen.
    bool RefreshIdleGain();

private:
    void Setup();

    engine::Ref<engine::ui::Text> label;
    foundation::Number previousIdleGain;
    engine::Subscriptions always; ///< whether it is shown or not
};

} // namespace ui
