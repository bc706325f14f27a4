#include "screens/hud/header_button.h"

#include "engine/ui/registry.h"
#include "ui/audio/sound_effects_manager.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(OpenSettingsButton);
REGISTER_COMPONENT(OpenSocialButton);

void HeaderButton::OnCreate()
{
    Button().OnClick.Always([this] {
        PlaySound(Sound::BasicClick);
        openScreen();
    });
}

void HeaderButton::SetScreen(std::function<void()> open)
{
    openScreen = std::move(open);
    Owner().SetActive(static_cast<bool>(openScreen));
}

} // namespace ui
