#pragma once

#include "core/types/hangar_id.h"
#include "engine/base/date_time.h"
#include "engine/data/date_json.h"

#include <optional>
#include <string>
#include <vector>

namespace services {

/// The numbers are those of the planned list; the names are those of analytics.
enum class ReminderKind {
    DailyReturnNotification,
    BuildFinished,
    MissingPayload,
    DailyRewardReady,
    DailyMissionReady,
    AdBoostReady,
    BatteriesAvailable,
    SeasonEndSoon,
    SeasonEndTomorrow,
    SeasonStart,
    SeasonIsRunning,
    SeasonCompleted
};

/// What a feature would like to remind of, if the game were left now.
struct ReminderWish {
    ReminderKind kind{};
    engine::TimeSpan delay;                         // below zero there is nothing to remind of
    core::HangarId place = core::HangarId::Invalid; // where a tap leads; Invalid for wherever the player was
};

struct Reminder {
    ReminderKind kind{};
    engine::DateTime due; // UTC
    std::string title;
    std::string body;
    core::HangarId place = core::HangarId::Invalid;

    static void Describe(auto& self, auto& fields)
    {
        fields("kind", self.kind);
        fields("due", self.due);
        fields("title", self.title);
        fields("body", self.body);
        fields("place", self.place);
    }
};

/// How long from now on the reminder has to wait: one wished for the night comes from the morning on, none
/// within the next hour, and each a quarter of an hour behind those that are planned for then. `planned` are
/// the waits of the others, the shortest first.
engine::TimeSpan WaitOf(engine::TimeSpan wished, engine::DateTime utcNow,
                        const std::vector<engine::TimeSpan>& planned);

/// Words in the player's language; those of the same kind change from day to day.
Reminder RemindOf(ReminderKind kind, engine::DateTime due);

/// The list in the data folder. Nothing that can't be read keeps a game from starting.
std::vector<Reminder> ReadReminders();
void WriteReminders(const std::vector<Reminder>& reminders);

} // namespace services
