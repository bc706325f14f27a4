#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/toggle.h"

#include <string>

namespace ui {

/// The switch of one of the player's settings.
class SettingsToggle : public engine::Component {
public:
    /// sound, music, notifications or powerSaving
    std::string setting;

    static void Describe(auto& self, auto& fields) { fields("setting", self.setting); }
    void Bind(engine::ui::Parts& parts) { parts.Bind("Switch", toggle); }
    void OnCreate() override;
    void OnEnable() override;

private:
    engine::Ref<engine::ui::Toggle> toggle;
};

} // namespace ui
