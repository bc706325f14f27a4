/*
 * Checks which season the game takes to be running, or to come next, from two sources. The shipped
 * schedule is compared with a list of cases shared with the server, at the simulated time that
 * each case names. The server source is asked through a fake backend, with good answers first and
 * then with unusable ones, to see what a remembered season and the shipped schedule do in its
 * place.
 */
#include "../core/save/save_folder.h"
#include "../services/cloud/memory_backend.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "engine/scene/world.h"
#include "progression/seasons/season_schedule.h"
#include "source_folder.h"

#include <doctest/doctest.h>

using core::SeasonEventInfo;
using engine::DateTime;
using progression::WhichSeason;

namespace {

DateTime FromUnix(std::int64_t seconds)
{
    return DateTime::UnixEpoch.AddSeconds(static_cast<double>(seconds));
}

// One entry of the shared list: the time and the question, then the expected answer. Times are
// Unix seconds, and any next other than 0 asks for the coming season.
struct Case {
    std::int64_t now = 0;
    int next = 0;
    std::string seasonId;
    bool active = false;
    std::int64_t startTimeUtc = 0;
    std::int64_t endTimeUtc = 0;

    // Pairs the keys of the JSON with the members, so the names here have to match those in the
    // shared list.
    static void Describe(auto& self, auto& fields)
    {
        fields("now", self.now);
        fields("next", self.next);
        fields("seasonId", self.seasonId);
        fields("active", self.active);
        fields("startTimeUtc", self.startTimeUtc);
        fields("endTimeUtc", self.endTimeUtc);
    }
};

} // namespace

TEST_CASE("the game knows the same seasons as the server")
{
    const auto text =
        engine::ReadFile(SourceFolder() / "tests/progression/season_cases.json"); // both read it
    std::vector<Case> cases;
    REQUIRE(engine::FromJson(text.value(), cases));
    const SaveFolder folder;
    engine::World world;
    for (const Case& test : cases) {
        CAPTURE(test.now);
        CAPTURE(test.next);
        // The clock is set before the question, because the answer depends on the present time.
        world.Time().Simulate(FromUnix(test.now));
        // A new, empty value for each case. If no answer came, REQUIRE would stop here instead of
        // checking the season of the case before.
        std::optional<SeasonEventInfo> season;
        progression::ShippedSeasons()(test.next ? WhichSeason::Next : WhichSeason::Now,
                                      [&](const auto& answer) { season = answer; });
        REQUIRE(season);
        CHECK(season->seasonId == test.seasonId);
        CHECK(season->active == test.active);
        CHECK(season->startTimeUtc == FromUnix(test.startTimeUtc));
        CHECK(season->endTimeUtc == FromUnix(test.endTimeUtc));
    }
}

TEST_CASE("while the server is silent, the season that it told of goes on, and the shipped ones follow")
{
    const SaveFolder folder;
    engine::World world;
    MemoryBackend server;
    // Asks the server and steps the world twice, so that the answer can arrive. The result is
    // empty if none came or if the answer held no season.
    const auto ask = [&](WhichSeason which = WhichSeason::Now) {
        std::optional<SeasonEventInfo> season;
        progression::ServerSeasons(server)(which, [&](const auto& answer) { season = answer; });
        world.Step(0.1);
        world.Step(0.1);
        return season;
    };
    // The simulated time is the very start of the summer season below, which ends 86400 seconds,
    // or one day, later.
    world.Time().Simulate(FromUnix(1767225600));
    // The request is compared as text, so only exactly {"next":1} gets the later season; any other
    // request gets summer.
    server.functions["getSeasonInfo"] = [](const std::string& parameters) {
        return parameters == R"({"next":1})"
                   ? R"({"result":{"active":false,"seasonId":"later"}})"
                   : R"({"result":{"active":true,"seasonId":"summer","bundleId":"frost",
                                                   "startTimeUtc":1767225600,"endTimeUtc":1767312000,
                                                   "minAppVersion":"1.2.3"}})";
    };
    const auto summer = ask();
    REQUIRE(summer);
    CHECK(summer->seasonId == "summer");
    CHECK(summer->endTimeUtc == FromUnix(1767312000));
    CHECK(summer->minVersion == foundation::SemanticVersion(1, 2, 3));
    CHECK(ask(WhichSeason::Next)->seasonId == "later");

    // Unusable in different ways: no text, a list instead of an object, missing fields, a start
    // time that isn't a whole number, and a version with two parts instead of three. All of them
    // must count as silence.
    for (const char* answer : {"", "[]", R"({"result":{}})", R"({"result":{"seasonId":"x"}})",
                               R"({"result":{"active":true,"startTimeUtc":1.5}})",
                               R"({"result":{"active":true,"minAppVersion":"1.2"}})"}) {
        CAPTURE(answer);
        server.functions["getSeasonInfo"] = [answer](const std::string&) { return answer; };
        // Summer is put back as the remembered season for each answer. While it runs, a silent
        // server yields no season, so nothing takes its place.
        core::Persistence::GetSeasonEvent().current =
            std::make_shared<core::CurrentSeasonEventModel>(*summer);
        CHECK_FALSE(ask());
        // With nothing remembered, the shipped schedule answers instead, and at this time it gives
        // frost_0.
        core::Persistence::GetSeasonEvent().current = std::make_shared<core::CurrentSeasonEventModel>();
        REQUIRE(ask());
        CHECK(ask()->seasonId == "frost_0");
    }
}
