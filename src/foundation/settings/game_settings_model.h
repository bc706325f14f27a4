#pragma once

#include <string>

namespace foundation {

/// The settings of this device, kept among its preferences.
struct GameSettingsModel {
    bool isNotificationActive = true;
    bool isSoundActive = true;
    bool isMusicActive = true;
    bool isPowerSavingActive = false;
    std::string activeLanguage; // empty until one is chosen

    static void Describe(auto& self, auto& fields)
    {
        fields("IsNotificationActive", self.isNotificationActive);
        fields("IsSoundActive", self.isSoundActive);
        fields("IsMusicActive", self.isMusicActive);
        fields("IsPowerSavingActive", self.isPowerSavingActive);
        fields("ActiveLanguage", self.activeLanguage);
    }
};

} // namespace foundation
