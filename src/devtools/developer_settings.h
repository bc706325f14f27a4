#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"

namespace devtools {

/// The way to the developer's panel, at the end of the settings. Only developers see it.
class DeveloperSettings : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts) { parts.Bind("Developer", button); }
    void OnCreate() override;
    void OnEnable() override;

private:
    engine::Ref<engine::ui::Button> button;
};

} // namespace devtools
