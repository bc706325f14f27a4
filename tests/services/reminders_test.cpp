/*
 * Checks when a reminder may appear, which words it uses, and how a ReminderManager takes it from
 * plan to screen. WaitOf and RemindOf are called directly with fixed times in a fixed time zone.
 * The manager then runs with a simulated clock and a recording desktop: Plan collects the wishes
 * of its sources and stores them in a file, Attend shows what is due and handles taps, and Cancel
 * takes back the rest.
 */
#include "core/save/save_folder.h"
#include "engine/scene/world.h"
#include "expected_errors.h"
#include "services/reminders/reminder_manager.h"

#include <doctest/doctest.h>

#include <cstdlib>
#include <ctime>
#include <stdexcept>

using engine::DateTime;
using engine::TimeSpan;
using services::ReminderKind;
using services::ReminderWish;

namespace {

// Sets the zone for the whole process and removes the setting at the end of the scope. tzset is
// needed each time for the C library to notice the change.
struct TimeZone {
    explicit TimeZone(const char* rules) { Use(rules); }
    ~TimeZone()
    {
        unsetenv("TZ");
        tzset();
    }
    static void Use(const char* rules)
    {
        setenv("TZ", rules, 1);
        tzset();
    }
};

// A POSIX rule: one hour ahead of UTC, with summer time from the last Sunday in March to the last
// Sunday in October.
constexpr const char* Berlin = "CET-1CEST,M3.5.0,M10.5.0/3";

struct Desktop final : engine::Notifications {
    struct Screen {
        std::vector<std::string> titles;
        std::vector<std::uint32_t> withdrawn, tapped;
    };
    // Only a reference, because the manager owns the Desktop while the test needs to look at the
    // screen.
    Screen& screen;

    explicit Desktop(Screen& shared) : screen(shared) {}
    std::optional<std::uint32_t> Show(const std::string& title, const std::string&) override
    {
        screen.titles.push_back(title);
        // The id is the number of titles so far, so the first notification is 1 and the second is
        // 2.
        return screen.titles.size();
    }
    void Withdraw(std::uint32_t id) override { screen.withdrawn.push_back(id); }
    std::optional<std::uint32_t> NextTapped() override
    {
        if (screen.tapped.empty()) {
            return std::nullopt;
        }
        const std::uint32_t id = screen.tapped.back();
        screen.tapped.pop_back();
        return id;
    }
};

} // namespace

TEST_CASE("Reminders keep their distance, and what the night would bring waits for the morning")
{
    const TimeZone zone(Berlin);
    // The night ends at eight: at 21:30 a wish for two hours would come at 23:30 and waits 10.5
    // hours instead. From 22:00 to eight it is ten hours on the clock, but nine or eleven when the
    // clocks change.
    const struct {
        const char* why;
        DateTime now; // on the player's clock
        double wished;
        std::vector<double> planned;
        double wait; // hours
    } cases[] = {
        {"at least an hour", {2026, 1, 5, 12, 0, 0}, 0.2, {}, 1},
        {"not at night", {2026, 1, 5, 21, 30, 0}, 2, {}, 10.5},
        {"before dawn", {2026, 1, 5, 2, 0, 0}, 1, {}, 6},
        {"a day from the night on is the next morning", {2026, 1, 5, 2, 0, 0}, 24, {}, 30},
        {"the end of a month", {2026, 1, 31, 23, 30, 0}, 3, {}, 8.5},
        {"the clocks go forward", {2026, 3, 28, 22, 0, 0}, 2, {}, 9},
        {"the clocks go back", {2026, 10, 24, 22, 0, 0}, 2, {}, 11},
        {"behind a queue", {2026, 1, 5, 12, 0, 0}, 110 / 60.0, {2, 140 / 60.0}, 155 / 60.0},
        {"what comes just before isn't in the way", {2026, 1, 5, 12, 0, 0}, 2, {115 / 60.0}, 2},
        {"one after the other in the morning", {2026, 1, 5, 21, 30, 0}, 2, {10.5, 10.75}, 11},
        {"what is due in the evening comes in the evening", {2026, 1, 5, 21, 30, 0}, 0.2, {}, 1},
    };
    for (const auto& [why, now, wished, planned, wait] : cases) {
        CAPTURE(why);
        std::vector<TimeSpan> others;
        for (const double hours : planned) {
            others.push_back(TimeSpan::FromHours(hours));
        }
        // Reminders keep a quarter of an hour apart. A wish at 110 minutes is too close before the
        // one at 120, and 135 is too close to 140, so it ends up at 155.
        const TimeSpan result = services::WaitOf(TimeSpan::FromHours(wished), now.ToUniversalTime(), others);
        CHECK(result.TotalSeconds() / 3600 == doctest::Approx(wait));
    }
}

TEST_CASE("Two days in a row don't bring the same words")
{
    const TimeZone zone(Berlin);
    const DateTime evening = DateTime(2026, 1, 5, 21, 45, 0).ToUniversalTime();
    for (const ReminderKind kind :
         {ReminderKind::DailyReturnNotification, ReminderKind::BuildFinished, ReminderKind::MissingPayload,
          ReminderKind::DailyRewardReady, ReminderKind::DailyMissionReady, ReminderKind::AdBoostReady,
          ReminderKind::BatteriesAvailable, ReminderKind::SeasonIsRunning}) {
        CAPTURE(kind);
        const auto first = services::RemindOf(kind, evening);
        // Eleven hours lead from 21:45 to 8:45, so it is the new date that has to change the
        // words, not a full day gone by.
        const auto next = services::RemindOf(kind, evening + TimeSpan::FromHours(11));
        CHECK(first.title != next.title);
        CHECK(first.body != next.body);
    }
}

TEST_CASE("What was planned when the player left is shown once, at its time")
{
    const ExpectedErrors errors{"One is left out: expected by a test"};
    const TimeZone zone(Berlin);
    const SaveFolder folder;
    engine::World world;
    engine::Clock& clock = world.Time();
    clock.Simulate(DateTime(2026, 1, 5, 11, 0, 0, engine::DateTimeKind::Utc));
    Desktop::Screen screen;
    services::ReminderManager reminders(std::make_unique<Desktop>(screen));
    std::vector<core::HangarId> visited;
    reminders.OnTap.Always([&](const services::Reminder& tapped) { visited.push_back(tapped.place); });
    // A source that throws costs only its own reminder. The wish that lies a day in the past is
    // dropped too, so four sources leave two reminders.
    reminders.AddSource(
        []() -> std::optional<ReminderWish> { throw std::runtime_error("expected by a test"); });
    reminders.AddSource([] {
        return ReminderWish{ReminderKind::BuildFinished, TimeSpan::FromHours(3), {0, 1}};
    });
    reminders.AddSource([] { return ReminderWish{ReminderKind::SeasonStart, TimeSpan::FromDays(-1)}; });
    reminders.AddSource([] {
        return ReminderWish{ReminderKind::DailyReturnNotification, TimeSpan::FromDays(1)};
    });

    reminders.Plan();
    // Planning again replaces the first plan instead of adding to it, so there are still two.
    reminders.Plan();
    engine::Files().Wait();
    CHECK(services::ReadReminders().size() == 2);
    clock.Skip(2.9 * 3600);
    reminders.Attend();
    CHECK(screen.titles.empty());
    clock.Skip(3600);
    reminders.Attend();
    // Nothing new may appear here, as a reminder that was shown has left the plan.
    reminders.Attend();
    CHECK(screen.titles.size() == 1);
    engine::Files().Wait();
    CHECK(services::ReadReminders().size() == 1);

    // The same tap reported twice leads to one visit, and 77, which was never given out, to none.
    screen.tapped = {1, 1, 77};
    reminders.Attend();
    CHECK(visited == std::vector<core::HangarId>{{0, 1}});
    clock.Skip(86400);
    reminders.Attend();
    reminders.Cancel();
    // The daily reminder has come up as 2 in the meantime. Number 1 was tapped and needs no
    // withdrawing.
    CHECK(screen.withdrawn == std::vector<std::uint32_t>{2});
    engine::Files().Wait();
    CHECK(services::ReadReminders().empty());
}
