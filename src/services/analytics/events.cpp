/*
 * Names the events and lists what each one tells. Nearly all pass a builder to Send, which runs it
 * at once, so the builders may refer to the arguments of the call. The shared values come from
 * EventValues; if one of them throws, that event is left out and the caller carries on. Some
 * functions send a second event with the detail in its name.
 */
#include "services/analytics/events.h"

#include "core/save/game_save_file.h"
#include "engine/app/device.h"
#include "engine/scene/now.h"
#include "services/analytics/event_values.h"

namespace services::Analytics {

using namespace services::EventValues;

void QuorSessionStart()
{
    Send("QuorSessionStart");
}
void LoadTime(double seconds)
{
    // Goes straight to SendEvent, so unlike the others it isn't held back during a save migration.
    AnalyticsManager::Instance().SendEvent("LoadTime", {{"loading_time", seconds},
                                                        {"device", engine::DeviceModel()},
                                                        {"os_version", engine::SystemDescription()}});
}
void Login()
{
    Send("Login");
}
void FocusChange(bool focus)
{
    Send("FocusChange", [&] { return Parameters{{"focus", focus}}; });
}
void FirebaseModuleFail(std::string_view status)
{
    Send("FirebaseModuleFail", [&] { return Parameters{{"dependency_status", status}}; });
}

void AdStarted(std::string_view adNetwork, std::string_view source)
{
    // Needs a hangar on screen and a session; without either the start isn't reported at all.
    Send("AdStart", [&] {
        // An empty network name is sent as "unknown", so the parameter has a value in each event.
        return Parameters{{"ad_network", adNetwork.empty() ? "unknown" : adNetwork},
                          HangarOnScreen(),
                          TimePlayed(),
                          MissionNumber(),
                          Rockets(),
                          {"ad_source", source}};
    });
}
void AdRewarded(std::string_view adNetwork, std::string_view source)
{
    Send("AdComplete", [&] {
        return Parameters{{"ad_network", adNetwork.empty() ? "unknown" : adNetwork},
                          HangarOnScreen(),
                          Rockets(),
                          AdCurrency(),
                          {"ad_source", source},
                          {"total_ads_watched", Statistics().totalAdsWatched},
                          TimePlayed()};
    });
    // A separate event with the source in its name: "Shop" gives "AdRewardedShop". It looks
    // nothing up, so it goes out even when the one above lacked a hangar.
    Send("AdRewarded" + std::string(source));
}
void AdFail(std::string_view adNetwork, std::string_view description)
{
    // Takes nothing from the session or hangar, so a failure is reported wherever it happens. The
    // network's name goes as it is, even when empty.
    Send("AdFail", [&] { return Parameters{{"ad_network", adNetwork}, {"ad_description", description}}; });
}
void AdsWatched(int count)
{
    // The count becomes part of the name, so 10 gives "AdsWatched10" and each count is an event of
    // its own. The text made here need only last for the call, as SendEvent copies the name.
    Send(fmt::format("AdsWatched{}", count));
}

namespace {
// Whole seconds from the Unix epoch to the local clock's reading, not a true Unix time: where the
// clock is two hours ahead of UTC, it is 7200 greater. The cast drops the fraction.
EventParameter LocalTime()
{
    return {"local_timestamp",
            static_cast<std::int64_t>((engine::LocalNow() - engine::DateTime::UnixEpoch).TotalSeconds())};
}
} // namespace

void OpenLocalNotification(std::string_view type)
{
    Send("OpenLocalNotification", [&] { return Parameters{{"notification_id", type}, LocalTime()}; });
}
void OpenPushNotification(std::string_view id)
{
    Send("OpenPushNotification", [&] { return Parameters{{"notification_id", id}, LocalTime()}; });
}
void NotificationsEnabled()
{
    Send("NotificationsEnabled");
}

void CloudSaveConflict(const core::GameSaveFile& local, const core::GameSaveFile& cloud)
{
    Send("CloudSaveConflict", [&] {
        // Writes the stored time to the minute, with leading zeros: month 3, day 5, 9:07 ends in
        // "-03-05 09:07". Thus the two dates also compare rightly as text.
        const auto date = [](const core::GameSaveFile& save) {
            const engine::DateTime at = save.metadata.updatedTime;
            return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}", at.Year(), at.Month(), at.Day(), at.Hour(),
                               at.Minute());
        };
        // The same four facts of both saves, under matching names, so that they can be set side by
        // side.
        return Parameters{{"local_date_utc", date(local)},
                          {"local_deviceId", local.metadata.DeviceId()},
                          {"local_total_rockets_launched", local.model.gameSessionModel.totalRocketsLaunched},
                          {"local_total_soft_currency", local.model.playerModel.softCurrency.totalEarned},
                          {"cloud_date_utc", date(cloud)},
                          {"cloud_deviceId", cloud.metadata.DeviceId()},
                          {"cloud_total_rockets_launched", cloud.model.gameSessionModel.totalRocketsLaunched},
                          {"cloud_total_soft_currency", cloud.model.playerModel.softCurrency.totalEarned}};
    });
}
void AttributionCallback(bool isOrganic)
{
    // Told twice, once as a value and once in the name, each in its own Send.
    Send("AttributionOrganic", [&] { return Parameters{{"isOrganic", isOrganic}}; });
    Send(isOrganic ? "AttributionOrganicTrue" : "AttributionOrganicFalse");
}
void AppTrackingTransparencyEnabled()
{
    Send("app_tracking_transparency_enabled");
}
void AppTrackingTransparencyDisabled()
{
    Send("app_tracking_transparency_disabled");
}

} // namespace services::Analytics
