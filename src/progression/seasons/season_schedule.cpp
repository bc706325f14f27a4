/*
 * Works out which season is due from a table of equal rounds, and keeps a listener informed of it.
 * The source computes its answer from the clock, the table and the saved season, and gives it
 * before the call returns. The routine asks a source, passes on the season that it hears of, waits
 * for the start or end of that season and asks again, until somebody stops it. The routine and its
 * answers share the time of the next change.
 */
#include "progression/seasons/season_schedule.h"

#include "core/save/persistence.h"
#include "economy/tables/database_assets.h"
#include "engine/scene/now.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>

namespace progression {

namespace {

struct Schedule {
    static constexpr const char* Path = "SeasonSchedule";

    double firstStart = 0; // seconds since 1970, UTC
    double days = 14;
    double pauseDays = 2;
    std::vector<std::string> bundleIds; // in turn
    std::string seasonPassId;
    std::string minAppVersion;

    static void Describe(auto& self, auto& fields)
    {
        fields("firstStart", self.firstStart);
        fields("days", self.days);
        fields("pauseDays", self.pauseDays);
        fields("bundleIds", self.bundleIds);
        fields("seasonPassId", self.seasonPassId);
        fields("minAppVersion", self.minAppVersion);
    }
};

} // namespace

SeasonSource ShippedSeasons()
{
    return [](WhichSeason which, const SeasonAnswer& answer) {
        const core::CurrentSeasonEventModel* own = core::Persistence::GetSeasonEvent().FindRunning();
        if (own && which == WhichSeason::Now) {
            answer(core::SeasonEventInfo{.seasonId = own->seasonId,
                                         .bundleId = own->bundleId,
                                         .seasonPassId = own->seasonPassId,
                                         .active = true,
                                         .startTimeUtc = own->startTimeUtc,
                                         .endTimeUtc = own->endTimeUtc,
                                         .minVersion = own->minVersion});
            return;
        }
        const auto& schedule = economy::JsonDatabase<Schedule>();
        const engine::DateTime first =
            engine::DateTime(1970, 1, 1, engine::DateTimeKind::Utc).AddSeconds(schedule.firstStart);
        // The next one comes after it.
        const engine::DateTime at = own ? engine::DateTime(own->endTimeUtc) : engine::UtcNow();
        // With the defaults a round is 16 days: season 2 starts 32 days after the first one and
        // ends on day 46.
        const double round = schedule.days + schedule.pauseDays;
        const auto startOf = [&](int number) { return first.AddDays(number * round); };

        const auto seasonOf = [&](int number) {
            // The bundles repeat while the numbers go on: with three bundles, number 4 takes the
            // second one and its id ends in _4. The list must not be empty, as its size is the
            // divisor.
            const std::string& bundle =
                schedule.bundleIds[static_cast<std::size_t>(number) % schedule.bundleIds.size()];
            const std::string id = fmt::format("{}_{}", bundle, number);
            // After one of another schedule it begins late.
            const core::CurrentSeasonEventModel& last = *core::Persistence::GetSeasonEvent().current;
            engine::DateTime start = startOf(number);
            // If this season is due on day 16 and a different one ended on day 20, it begins on
            // day 20. Comparing id and start keeps the saved season itself from being put off
            // behind its own end.
            if (last.endTimeUtc <= at && (last.seasonId != id || last.startTimeUtc != start)) {
                start = std::max<engine::DateTime>(start, last.endTimeUtc);
            }
            // The end is counted from the table's start and not from a late one, so a delay
            // shortens this season and doesn't shift those after it.
            return core::SeasonEventInfo{.seasonId = id,
                                         .bundleId = bundle,
                                         .seasonPassId = schedule.seasonPassId,
                                         .active = start <= at,
                                         .startTimeUtc = start,
                                         .endTimeUtc = startOf(number).AddDays(schedule.days),
                                         .minVersion = foundation::SemanticVersion(schedule.minAppVersion)};
        };

        // Before the first start the quotient is negative, and season 0 is the one to come.
        int number = std::max(0, static_cast<int>(std::floor((at - first).TotalDays() / round)));
        // A pause belongs to the season after it: day 15 gives number 0, whose 14 days are over,
        // so it becomes 1.
        if (at >= startOf(number).AddDays(schedule.days)) {
            ++number;
        }
        // Without a season of his own, the number found so far answers Now, so Next is one
        // further. With one, the search began at its end and has normally gone past it already.
        if (which == WhichSeason::Next && (!own || own->Is(seasonOf(number)))) { // it may have become longer
            ++number;
        }
        answer(seasonOf(number));
    };
}

engine::Routine FollowSeasons(SeasonSource source, std::function<void(const core::SeasonEventInfo&)> tell)
{
    constexpr double shortestPause = 10;
    constexpr double longestPause = 15 * 60;
    const auto nextChange = std::make_shared<engine::DateTime>(); // an answer may come after this has ended
    const auto ask = [&source, nextChange, tell = std::move(tell)] {
        source(WhichSeason::Now, [nextChange, tell](const std::optional<core::SeasonEventInfo>& season) {
            if (season) {
                *nextChange = season->active ? season->endTimeUtc : season->startTimeUtc;
                tell(*season);
            }
        });
    };
    for (;;) {
        engine::DateTime last = engine::UtcNow();
        ask();
        // The answer takes a moment or gets lost, and the clock of who gives it may be behind.
        for (double pause = shortestPause; *nextChange <= engine::UtcNow();
             pause = std::min(2 * pause, longestPause)) {
            // The pauses grow from 10 over 20 and 40 to 640 seconds and then stay at 900.
            co_await engine::RealSeconds{pause};
            last = engine::UtcNow();
            // An answer that came during the pause makes another question needless.
            if (*nextChange <= last) {
                ask();
            }
        }
        // Goes in steps of a second, as one long sleep wouldn't notice a changed clock. Once the
        // clock has gone back, the loop ends and the source is asked again.
        while (engine::UtcNow() < *nextChange && last <= engine::UtcNow()) { // nobody has set the clock back
            last = engine::UtcNow();
            co_await engine::RealSeconds{1};
        }
    }
}

} // namespace progression
