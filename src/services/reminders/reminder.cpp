#include "services/reminders/reminder.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/file_queue.h"
#include "engine/data/json.h"
#include "foundation/data/enum.h"
#include "foundation/text/localization.h"

#include <fmt/format.h>

#include <algorithm>
#include <exception>
#include <string_view>

namespace services {

using engine::DateTime;
using engine::TimeSpan;

namespace {

constexpr int FirstHour = 8;
constexpr int LastHour = 22; // nothing is wished for from then on
constexpr TimeSpan ShortestWait = TimeSpan::FromHours(1);
constexpr TimeSpan Distance = TimeSpan::FromMinutes(15);

// By kind; each is the middle of its texts' names.
constexpr std::string_view Texts[] = {"daily_return", "build_finished",  "missing_payload",
                                      "daily_reward", "daily_mission",   "ad_boost",
                                      "batteries",    "season_end_soon", "season_end_tomorrow",
                                      "season_start", "season_running",  "season_completed"};
static_assert(std::size(Texts) == foundation::EnumCount<ReminderKind>);

bool IsDay(DateTime local)
{
    return local.Hour() >= FirstHour && local.Hour() < LastHour;
}

/// Of the same day, or of the next one.
DateTime NextMorning(DateTime local)
{
    const DateTime morning = local.Date().AddHours(FirstHour);
    return local <= morning ? morning : morning.AddDays(1);
}

std::filesystem::path ListFile()
{
    return engine::DataFolder() / "reminders.json";
}

} // namespace

TimeSpan WaitOf(TimeSpan wished, DateTime utcNow, const std::vector<TimeSpan>& planned)
{
    const DateTime date = (utcNow + wished).ToLocalTime();
    const TimeSpan byDay = IsDay(date) ? wished : NextMorning(date).ToUniversalTime() - utcNow;
    const TimeSpan wait = std::max(byDay, ShortestWait);
    // Each one in the way pushes the end of the queue further back.
    TimeSpan last = wait - Distance;
    TimeSpan reach = Distance;
    for (const TimeSpan other : planned) {
        if (other >= wait && other - wait <= reach) {
            last = other;
            reach += Distance;
        }
    }
    return last + Distance;
}

Reminder RemindOf(ReminderKind kind, DateTime due)
{
    const auto term = [kind](int number, std::string_view part) {
        return fmt::format("Main/reminder_{}_{:02}_{}", Texts[static_cast<int>(kind)], number, part);
    };
    int count = 1;
    while (foundation::Localization::Has(term(count + 1, "title"))) {
        ++count;
    }
    const auto day = static_cast<int>((due.ToLocalTime() - DateTime::MinValue).TotalDays());
    const int chosen = 1 + day % count;
    return {.kind = kind,
            .due = due,
            .title = foundation::Translate(term(chosen, "title")),
            .body = foundation::Translate(term(chosen, "body"))};
}

std::vector<Reminder> ReadReminders()
{
    std::vector<Reminder> reminders;
    std::string problem;
    try {
        if (const auto text = engine::ReadFile(ListFile());
            text && !engine::FromJson(*text, reminders, &problem)) {
            reminders.clear();
        }
    } catch (const std::exception& error) {
        problem = error.what();
    }
    if (!problem.empty()) {
        engine::Log::Error("[Reminders] The list is lost: {}", problem);
    }
    return reminders;
}

void WriteReminders(const std::vector<Reminder>& reminders)
{
    engine::Files().Write(ListFile(), engine::ToJson(reminders));
}

} // namespace services
