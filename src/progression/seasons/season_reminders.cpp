/*
 * Gives the reminder manager its sources for seasons. A source is a function that looks up the
 * season when it is called and answers with a kind of reminder and a delay from now, or with
 * nothing. Six sources share one calculation over a table of moments; a seventh speaks up once the
 * season is completed.
 */
#include "progression/seasons/season_reminders.h"

#include "core/session.h"
#include "economy/openings.h"
#include "engine/scene/now.h"
#include "progression/seasons/season_manager.h"
#include "services/reminders/reminder_manager.h"

namespace progression {

using engine::TimeSpan;
using enum services::ReminderKind;

namespace {

struct Moment {
    services::ReminderKind kind;
    double share;   // of the season
    double days;    // added to that
    bool isPlaying; // only while the season runs and there is something left to do
};

// In a season of 14 days these lie 1, about 4.7, about 9.3, 0, 12 and 13 days after its start.
constexpr Moment Moments[]{{SeasonIsRunning, 0, 1, true},       {SeasonIsRunning, 1 / 3.0, 0, true},
                           {SeasonIsRunning, 2 / 3.0, 0, true}, {SeasonStart, 0, 0, false},
                           {SeasonEndSoon, 1, -2, true},        {SeasonEndTomorrow, 1, -1, true}};

/// The one that concerns the player, or none.
const core::CurrentSeasonEventModel* Season()
{
    const auto* seasons = core::Find<SeasonManager>();
    const bool isKnown = seasons && !seasons->Season().IsNone() && economy::IsOpen(economy::Opening::Seasons);
    return isKnown ? &seasons->Season() : nullptr;
}

std::optional<services::ReminderWish> WishOf(const Moment& moment)
{
    const core::CurrentSeasonEventModel* season = Season();
    // SeasonStart has isPlaying false, so it can be wished for before the season runs.
    if (!season || (moment.isPlaying && (season->isComplete || !season->IsSeasonRunningServer()))) {
        return std::nullopt;
    }
    const engine::DateTime start = season->startTimeUtc;
    const double length = (season->endTimeUtc - start).TotalDays();
    // Start minus now is negative in a running season: 3 days in, the moment of day 12 is -3 + 12
    // = 9 days away.
    return services::ReminderWish{moment.kind, start - engine::UtcNow() +
                                                   TimeSpan::FromDays(length * moment.share + moment.days)};
}

std::optional<services::ReminderWish> PraiseWinner()
{
    const core::CurrentSeasonEventModel* season = Season();
    return season && season->isComplete
               ? std::optional(services::ReminderWish{SeasonCompleted, TimeSpan::FromDays(1)})
               : std::nullopt;
}

} // namespace

void RemindOfSeasons(services::ReminderManager& reminders)
{
    for (const Moment& moment : Moments) {
        // The reference outlives the loop, as Moments has static storage.
        reminders.AddSource([&moment] { return WishOf(moment); });
    }
    reminders.AddSource(PraiseWinner);
}

} // namespace progression
