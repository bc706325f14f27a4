#pragma once

#include "engine/base/event.h"
#include "foundation/settings/game_settings_model.h"

#include <functional>
#include <string>
#include <string_view>

namespace foundation {

/// What the player has chosen for this device. Every change is saved before anybody hears of it.
class GameSettings {
public:
    static constexpr int SystemDefaultFPS = -1;
    static constexpr int TargetFPS = 120;

    /// What others do for the settings; each may be absent.
    struct Hooks {
        std::function<void(const GameSettingsModel&)> save;
        std::function<void(int framesPerSecond)> setFrameRate;
        std::function<void()> saveGame;
        /// Builds every scene and text again, in the new language.
        std::function<void()> reload;
    };

    /// Keeps changing the given record, which has to outlive this object.
    GameSettings(GameSettingsModel& itsModel, Hooks itsHooks);

    bool IsNotificationActive() const { return model.isNotificationActive; }
    bool IsSoundActive() const { return model.isSoundActive; }
    bool IsMusicActive() const { return model.isMusicActive; }
    bool IsPowerSavingActive() const { return model.isPowerSavingActive; }
    const std::string& ActiveLanguage() const { return model.activeLanguage; }

    void ToggleNotification(bool active);
    void ToggleSound(bool active);
    void ToggleMusic(bool active);
    void TogglePowerSaving(bool active);
    void ChangeLanguage(std::string_view languageCode);

    engine::Event<bool> OnNotificationChange;
    engine::Event<bool> OnSoundChange;
    engine::Event<bool> OnMusicChange;
    engine::Event<bool> OnPowerSavingChange;
    engine::Event<> OnLanguageChange;

private:
    void Change(bool& setting, bool active, const engine::Event<bool>& event);
    void Save() const;
    void ApplyFrameRate() const;
    void UseLanguage(std::string_view code);

    GameSettingsModel& model;
    Hooks hooks;
};

} // namespace foundation
