/*
 * Ties one switch to one named setting through a table of member function pointers. Enabling the
 * component reads the setting into the switch, and a change of the switch writes it back with a
 * click sound. Both ways look up the table by the name in the setting field.
 */
#include "screens/settings/settings_toggle.h"

#include "core/session.h"
#include "engine/ui/registry.h"
#include "foundation/settings/game_settings.h"
#include "ui/audio/sound_effects_manager.h"

#include <algorithm>
#include <string_view>

namespace ui {

REGISTER_COMPONENT(SettingsToggle);

using foundation::GameSettings;

namespace {

struct Setting {
    std::string_view name;
    bool (GameSettings::*isActive)() const;
    void (GameSettings::*change)(bool);
};
constexpr Setting Settings[] = {
    {"sound", &GameSettings::IsSoundActive, &GameSettings::ToggleSound},
    {"music", &GameSettings::IsMusicActive, &GameSettings::ToggleMusic},
    {"notifications", &GameSettings::IsNotificationActive, &GameSettings::ToggleNotification},
    {"powerSaving", &GameSettings::IsPowerSavingActive, &GameSettings::TogglePowerSaving},
};

const Setting& Find(const std::string& name)
{
    // The name has to be one from the table, since the found entry is used as it is.
    return *std::ranges::find(Settings, name, &Setting::name);
}

} // namespace

void SettingsToggle::OnCreate()
{
    toggle->OnChange.Always([this](bool on) {
        (core::Get<foundation::GameSettings>().*Find(setting).change)(on);
        PlaySound(Sound::BasicClick);
    });
}

void SettingsToggle::OnEnable()
{
    // With no session running, the switch keeps the state it has.
    if (const core::ApplicationSession* application = core::ApplicationSession::Current()) {
        toggle->SetOn((application->Get<foundation::GameSettings>().*Find(setting).isActive)());
    }
}

} // namespace ui
