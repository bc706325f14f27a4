/*
 * Declares one function for each thing the application, its ads and its notifications report, so
 * that callers need to know neither event names nor parameters. The calls return nothing, and a
 * caller isn't told whether its event was sent.
 */
#pragma once

#include <string_view>

namespace core {
// Declared only, which is enough for references; events.cpp includes the full type.
struct GameSaveFile;
}

/// Events of the application and its services.
namespace services::Analytics {

void QuorSessionStart();
void LoadTime(double seconds);
void Login();
void FocusChange(bool focus);
void FirebaseModuleFail(std::string_view status);

// An empty adNetwork is sent as "unknown", here and in AdRewarded.
void AdStarted(std::string_view adNetwork, std::string_view source);
void AdRewarded(std::string_view adNetwork, std::string_view source);
void AdFail(std::string_view adNetwork, std::string_view description);
void AdsWatched(int count);

void OpenLocalNotification(std::string_view type);
void OpenPushNotification(std::string_view id);
void NotificationsEnabled();

void CloudSaveConflict(const core::GameSaveFile& local, const core::GameSaveFile& cloud);
void AttributionCallback(bool isOrganic);
void AppTrackingTransparencyEnabled();
void AppTrackingTransparencyDisabled();

} // namespace services::Analytics
