#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "foundation/number/number.h"

namespace ui {

/// What the hangar earns a second, in the minute to come. It jumps when an upgrade has raised it.
class IdleGainUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts) { parts.Bind("PerSecond", label); }
    void OnCreate() override;
    void OnEnable() override;

private:
    void FollowHangar();
    engine::Routine KeepUp();
    /// Returns whether it has risen.
    bool Refresh();

    engine::Ref<engine::ui::Text> label;
    foundation::Number gain;
    engine::Subscription ofHangar; // to its own research and leader
};

} // namespace ui
