#include "services/reminders/reminder_manager.h"

#include "engine/base/log.h"
#include "engine/scene/now.h"

#include <algorithm>
#include <exception>

namespace services {

ReminderManager::ReminderManager(std::unique_ptr<engine::Notifications> system)
    : notifications(std::move(system))
{
    if (!ReadReminders().empty()) {
        WriteReminders({}); // the player has come by himself
    }
}

ReminderManager::~ReminderManager() = default;

void ReminderManager::Plan()
{
    Cancel();
    const engine::DateTime now = engine::UtcNow();
    std::vector<engine::TimeSpan> waits;
    for (const Source& source : sources) {
        try {
            const auto wish = source();
            if (wish && wish->delay >= engine::TimeSpan::Zero) {
                const engine::TimeSpan wait = WaitOf(wish->delay, now, waits);
                Reminder reminder = RemindOf(wish->kind, now + wait);
                reminder.place = wish->place;
                planned.push_back(std::move(reminder));
                waits.insert(std::ranges::upper_bound(waits, wait), wait);
            }
        } catch (const std::exception& error) {
            engine::Log::Error("[Reminders] One is left out: {}", error.what());
        }
    }
    std::ranges::stable_sort(planned, {}, &Reminder::due);
    WriteReminders(planned);
}

void ReminderManager::Cancel()
{
    for (const auto& [id, reminder] : shown) {
        if (notifications) {
            notifications->Withdraw(id);
        }
    }
    shown.clear();
    if (!planned.empty()) {
        planned.clear();
        WriteReminders(planned);
    }
}

void ReminderManager::Attend()
{
    if (!notifications) {
        return;
    }
    const std::size_t before = planned.size();
    while (!planned.empty() && planned.front().due <= engine::UtcNow()) {
        const auto id = notifications->Show(planned.front().title, planned.front().body);
        if (!id) {
            notifications.reset(); // nobody is there to show them; the list keeps them for who asks
            return;
        }
        shown.emplace(*id, planned.front());
        planned.erase(planned.begin());
    }
    if (planned.size() != before) {
        WriteReminders(planned);
    }
    while (const auto id = notifications->NextTapped()) {
        if (const auto tapped = shown.extract(*id)) {
            OnTap(tapped.mapped());
        }
    }
}

} // namespace services
