#pragma once

#include "engine/app/notifications.h"
#include "engine/base/event.h"
#include "services/reminders/reminder.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <vector>

namespace services {

/// Reminds the player of what waits for him while the game is in the background. Each time he leaves, it is
/// planned anew; while he plays, nothing is.
class ReminderManager {
public:
    /// Says what its feature would remind of now, or nothing.
    using Source = std::function<std::optional<ReminderWish>()>;

    explicit ReminderManager(std::unique_ptr<engine::Notifications> system);
    ~ReminderManager();

    /// Earlier ones have the first choice of their time.
    void AddSource(Source source) { sources.push_back(std::move(source)); }

    void Plan();
    /// Takes back what is planned and what is shown.
    void Cancel();
    /// From time to time in the background: shows what is due, and hears of taps.
    void Attend();

    /// The player has tapped a reminder, and wants to be where it speaks of.
    engine::Event<const Reminder&> OnTap;

private:
    std::unique_ptr<engine::Notifications> notifications;
    std::vector<Source> sources;
    std::vector<Reminder> planned; // the next one first
    std::map<std::uint32_t, Reminder> shown;
};

} // namespace services
