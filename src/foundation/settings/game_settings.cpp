#include "foundation/settings/game_settings.h"

#include "engine/base/log.h"
#include "foundation/text/localization.h"

#include <algorithm>
#include <utility>

namespace foundation {

GameSettings::GameSettings(GameSettingsModel& itsModel, Hooks itsHooks)
    : model(itsModel), hooks(std::move(itsHooks))
{
    try {
        const auto& languages = Localization::Languages();
        const bool isOffered =
            std::ranges::find(languages, model.activeLanguage, &Language::code) != languages.end();
        UseLanguage(isOffered ? model.activeLanguage : Localization::DeviceLanguage());
    } catch (const std::exception& error) { // nobody can do without the other settings
        engine::Log::Error("[Settings] No language: {}", error.what());
    }
    ApplyFrameRate();
}

void GameSettings::ToggleNotification(bool active)
{
    Change(model.isNotificationActive, active, OnNotificationChange);
}

void GameSettings::ToggleSound(bool active)
{
    Change(model.isSoundActive, active, OnSoundChange);
}

void GameSettings::ToggleMusic(bool active)
{
    Change(model.isMusicActive, active, OnMusicChange);
}

void GameSettings::TogglePowerSaving(bool active)
{
    model.isPowerSavingActive = active;
    ApplyFrameRate();
    Change(model.isPowerSavingActive, active, OnPowerSavingChange);
}

void GameSettings::ChangeLanguage(std::string_view languageCode)
{
    UseLanguage(languageCode);
    Save();
    if (hooks.saveGame) {
        hooks.saveGame();
    }
    OnLanguageChange.Raise();
    if (hooks.reload) {
        hooks.reload();
    }
}

void GameSettings::Change(bool& setting, bool active, const engine::Event<bool>& event)
{
    setting = active;
    Save();
    event.Raise(active);
}

void GameSettings::Save() const
{
    if (hooks.save) {
        hooks.save(model);
    }
}

void GameSettings::ApplyFrameRate() const
{
    if (hooks.setFrameRate) {
        hooks.setFrameRate(model.isPowerSavingActive ? SystemDefaultFPS : TargetFPS);
    }
}

void GameSettings::UseLanguage(std::string_view code)
{
    Localization::SetCurrentLanguage(code);
    model.activeLanguage = Localization::CurrentLanguage();
}

} // namespace foundation
