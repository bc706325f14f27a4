#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/toggle.h"

namespace devtools {

/// At the end of the settings: the way to the developer's panel, and what is needed there most. Only
/// developers see it.
class DeveloperSettings : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override;

private:
    engine::Ref<engine::Object> block;
    engine::Ref<engine::ui::Button> panel;
    engine::Ref<engine::ui::Toggle> staging;
    engine::Ref<engine::ui::Button> removeNoAds;
    engine::Ref<engine::ui::Button> removeBoosts;
};

} // namespace devtools
