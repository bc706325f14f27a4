#include "game/reminders.h"

#include "boosts/rocket_reminder.h"
#include "boosts/roulette/boost_roulette.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/player/player.h"
#include "engine/app/application.h"
#include "engine/data/file.h"
#include "engine/scene/now.h"
#include "foundation/data/enum.h"
#include "foundation/settings/game_settings.h"
#include "production/launch/is_launching.h"
#include "progression/missions/daily_mission_manager.h"
#include "progression/seasons/season_reminders.h"
#include "screens/universe_map/universe_map.h"
#include "services/analytics/events.h"
#include "services/reminders/reminder_manager.h"
#include "shop/battery_shop.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/popups/quiet_moments.h"

#include <algorithm>
#include <cstdio>

namespace game {

using engine::TimeSpan;
using services::Reminder;
using services::ReminderKind;
using services::ReminderWish;

namespace {

std::optional<ReminderWish> RemindOfCrew()
{
    return core::Tutorial().IsStepComplete(core::TutorialStepId::FirstPlanetProgress)
               ? std::optional(ReminderWish{ReminderKind::DailyReturnNotification, TimeSpan::FromDays(1)})
               : std::nullopt;
}

/// Also when the player leaves today's where it is.
std::optional<ReminderWish> RemindOfDailyReward()
{
    return core::Tutorial().IsStepComplete(core::TutorialStepId::NewLeaderUnlocked)
               ? std::optional(ReminderWish{
                     ReminderKind::DailyRewardReady,
                     std::max(core::Get<economy::Player>().rewards.DailyRewardTimeLeft(), TimeSpan::Zero)})
               : std::nullopt;
}

std::optional<ReminderWish> RemindOfMission()
{
    const auto& slots = core::Get<progression::DailyMissionManager>().SlotEnds();
    return slots.empty() ? std::nullopt
                         : std::optional(ReminderWish{ReminderKind::DailyMissionReady,
                                                      slots.front() - engine::UtcNow()});
}

/// The shop draws new ones when today's are gone.
std::optional<ReminderWish> RemindOfBatteries()
{
    return core::Tutorial().IsStepComplete(core::TutorialStepId::UseBattery)
               ? std::optional(
                     ReminderWish{ReminderKind::BatteriesAvailable,
                                  core::Get<shop::BatteryShop>().End().ToUniversalTime() - engine::UtcNow()})
               : std::nullopt;
}

std::optional<ReminderWish> RemindOfWheel()
{
    const auto& wheel = core::Get<boosts::BoostRoulette>();
    return core::Tutorial().IsStepComplete(core::TutorialStepId::GearOfFortune)
               ? std::optional(ReminderWish{ReminderKind::AdBoostReady,
                                            wheel.OnCooldown() ? wheel.CooldownEnd() - engine::UtcNow()
                                                               : TimeSpan::Zero})
               : std::nullopt;
}

void Follow(const Reminder& reminder)
{
    services::Analytics::OpenLocalNotification(foundation::EnumName(reminder.kind));
    engine::Application::Current().ComeToFront();
    // Never away from a launch and what it brings.
    if (reminder.place == core::HangarId::Invalid || production::IsLaunching()) {
        return;
    }
    if (!ui::QuietMoments::IsAsked()) {
        ui::CloseableUIManager::Current()->CloseAll();
    }
    core::Get<ui::UniverseMap>().ChangeHangar(reminder.place);
}

} // namespace

engine::Subscriptions StartReminders(services::ReminderManager& reminders)
{
    progression::RemindOfSeasons(reminders);
    reminders.AddSource(boosts::RemindOfRocket);
    reminders.AddSource(RemindOfDailyReward);
    reminders.AddSource(RemindOfMission);
    reminders.AddSource(RemindOfBatteries);
    reminders.AddSource(RemindOfCrew);
    reminders.AddSource(RemindOfWheel);

    foundation::GameSettings& settings = core::Get<foundation::GameSettings>();
    engine::Subscriptions subscriptions;
    subscriptions += core::ApplicationSession::Current()->OnPause.Subscribe([&](bool paused) {
        const bool isWanted = paused && settings.IsNotificationActive();
        isWanted ? reminders.Plan() : reminders.Cancel();
    });
    subscriptions += engine::Application::Current().OnWait.Subscribe([&reminders] { reminders.Attend(); });
    subscriptions += reminders.OnTap.Subscribe(Follow);
    return subscriptions;
}

int TellReminders(const engine::Options& options)
{
    engine::SetDataFolder(options.data.empty() ? engine::DefaultDataFolder("Cobaltline") : options.data);
    const engine::DateTime now = engine::UtcNow();
    engine::DateTime since = engine::DateTime::MinValue;
    if (const auto minutes = options.own.find("since"); minutes != options.own.end()) {
        since = now.AddMinutes(-engine::Arguments(minutes->second).Number(0));
    }
    const auto notifications = engine::DesktopNotifications("Cobaltline");
    for (const Reminder& reminder : services::ReadReminders()) {
        if (reminder.due <= now && reminder.due > since) {
            std::printf("%s\n  %s\n", reminder.title.c_str(), reminder.body.c_str());
            if (notifications) {
                notifications->Show(reminder.title, reminder.body);
            }
        }
    }
    return 0;
}

} // namespace game
