/*
 * Asks the server for a season and turns its JSON into the game's own form. The source starts a
 * routine for a question and returns at once; the routine waits for the server, reads the answer
 * and hands on the result. An answer that can't be read counts the same as a failed call, and what
 * happens then depends on whether the saved season is over.
 */
#include "core/save/persistence.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/scene/now.h"
#include "engine/scene/world.h"
#include "progression/seasons/season_schedule.h"
#include "services/cloud/backend.h"

#include <algorithm>
#include <stdexcept>

namespace progression {

namespace {

/// The server's answer: times are seconds since 1970.
struct ServerSeason {
    std::string seasonId;
    std::string bundleId;
    std::string seasonPassId;
    // If it stays empty, value() throws in Read, so the answer is turned down instead of being
    // taken for an inactive season.
    std::optional<bool> active;
    std::int64_t startTimeUtc = 0;
    std::int64_t endTimeUtc = 0;
    std::string minAppVersion;

    static void Describe(auto& self, auto& fields)
    {
        fields("seasonId", self.seasonId);
        fields("bundleId", self.bundleId);
        fields("seasonPassId", self.seasonPassId);
        fields("active", self.active);
        fields("startTimeUtc", self.startTimeUtc);
        fields("endTimeUtc", self.endTimeUtc);
        fields("minAppVersion", self.minAppVersion);
    }
};

struct Answer {
    ServerSeason result;

    static void Describe(auto& self, auto& fields) { fields("result", self.result); }
};

// Keeps the seconds within the calendar before they become a date: -5 gives the first moment of
// 1970, and a number beyond endOfCalendar gives endOfCalendar.
engine::DateTime ToDate(std::int64_t seconds)
{
    constexpr std::int64_t endOfCalendar = 253402300799;
    return engine::DateTime::UnixEpoch.AddSeconds(
        static_cast<double>(std::clamp<std::int64_t>(seconds, 0, endOfCalendar)));
}

std::optional<core::SeasonEventInfo> Read(const services::Backend::Answer& answer)
{
    if (answer.outcome != services::Backend::Outcome::Done) {
        return std::nullopt;
    }
    try {
        Answer read;
        std::string error;
        if (!engine::FromJson(answer.body, read, &error)) {
            // Leads to the catch below, where the other failures end too.
            throw std::runtime_error(error);
        }
        const ServerSeason& season = read.result;
        return core::SeasonEventInfo{.seasonId = season.seasonId,
                                     .bundleId = season.bundleId,
                                     .seasonPassId = season.seasonPassId,
                                     .active = season.active.value(),
                                     .startTimeUtc = ToDate(season.startTimeUtc),
                                     .endTimeUtc = ToDate(season.endTimeUtc),
                                     .minVersion = foundation::SemanticVersion(season.minAppVersion)};
    } catch (const std::exception& error) {
        engine::Log::Warning("[Season] The server's answer can't be used: {}", error.what());
        return std::nullopt;
    }
}

// Takes which and take by value, because it goes on after the caller has returned. The server is a
// reference and has to outlive the routine.
engine::Routine Ask(services::Backend& server, WhichSeason which, SeasonAnswer take)
{
    services::Backend::Answer answer;
    co_await server.Call("getSeasonInfo", which == WhichSeason::Now ? R"({"next":0})" : R"({"next":1})",
                         answer);
    const auto season = Read(answer);
    // Looked up after the wait, so a season that ended meanwhile counts as over.
    const bool isKnownOver = core::Persistence::GetSeasonEvent().current->endTimeUtc <= engine::UtcNow();
    // A failed question about Next, or one while the saved season still runs, passes on an empty
    // answer.
    if (!season && which == WhichSeason::Now && isKnownOver) {
        ShippedSeasons()(which, take);
    } else {
        take(season);
    }
}

} // namespace

SeasonSource ServerSeasons(services::Backend& server)
{
    return [&server](WhichSeason which, const SeasonAnswer& take) {
        engine::World::Current().Routines().Start(nullptr, Ask(server, which, take));
    };
}

} // namespace progression
