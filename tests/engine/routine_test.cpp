/*
 * Checks how routines start, wait, nest, fail and stop, by stepping a world by hand and looking at
 * what they leave in a string or counter. A host component owns the routines, and a handle watches
 * or stops each one from outside. Many checks are about the exact step in which something happens,
 * so the sizes of the steps are part of the tests. The last ones add Present, which shows the
 * progress of visible waits between steps.
 */
#include "engine/scene/world.h"
#include "expected_errors.h"

#include <doctest/doctest.h>

#include <cmath>
#include <stdexcept>
#include <string>

using namespace engine;

namespace {

struct Host : Component {};

struct Stage {
    World world;
    Host& host = Object::Create("Host").Add<Host>();

    // The default step of 1/64 is exact in binary, so whole seconds take a whole number of steps;
    // the tolerance is for steps such as .1 that aren't.
    void Run(double seconds, double step = 1.0 / 64)
    {
        for (double left = seconds; left > 1e-9; left -= step) {
            world.Step(step);
        }
    }
};

struct Worker : Component {
    int cycles = 0;
    RoutineHandle cycle;

    void Restart()
    {
        // Stop must come before Start: once the handle holds the new cycle, the old one couldn't
        // be reached. On the first call the handle is still empty.
        cycle.Stop();
        cycle = Start(Cycle());
    }
    Routine Walk() { co_await Seconds{0.3}; }
    Routine Cycle()
    {
        co_await Walk();
        co_await Seconds{0.37};
        ++cycles;
        // This stops the very routine that is running and starts its successor. The old one still
        // runs on to its next wait, but must not return from it.
        Restart(); // from inside its own last step
        co_await Walk();
        FAIL("a stopped routine went on");
    }
};

} // namespace

TEST_CASE("A routine runs its first step inside the start call and ends with its host")
{
    Stage stage;
    std::string trace;
    // The lambda is handed over uncalled, because its captures live in the lambda and not in the
    // coroutine. The trace already holds "a" when Start returns.
    const RoutineHandle handle = stage.host.Start([&]() -> Routine {
        trace += "a";
        co_await NextFrame;
        trace += "b";
        co_await Seconds{1};
        trace += "c";
    });
    CHECK(trace == "a");
    stage.world.Step(0.1);
    CHECK(trace == "ab");
    CHECK(handle.IsRunning());
    SUBCASE("to its end")
    {
        stage.Run(1.1);
        CHECK(trace == "abc");
    }
    SUBCASE("switched off")
    {
        stage.host.Owner().SetActive(false);
    }
    SUBCASE("destroyed")
    {
        stage.host.Owner().DestroyNow();
    }
    // Reached after each of the three subcases, so the handle must still answer when its host is
    // gone.
    CHECK_FALSE(handle.IsRunning());
}

TEST_CASE("What routines produce doesn't depend on the frame rate")
{
    for (const double rate : {10.0, 20.0, 60.0, 144.0}) {
        Stage stage;
        auto& worker = stage.host.Owner().Add<Worker>();
        worker.Restart();
        // A cycle takes .3 + .37 = .67 seconds, so 1000 of them end at 670 and the next is under
        // way. At 10 frames a second the waits would round up to .7 and give only 957 cycles,
        // unless each wait hands its surplus time on to the next.
        stage.Run(670.3, 1 / rate);
        CHECK(worker.cycles == 1000);
        CHECK(stage.world.Routines().Count() == 1);
    }
}

TEST_CASE("A nested routine costs no frame, hands on its error and never revives a stopped caller")
{
    Stage stage;
    std::string trace;
    const auto fail = []() -> Routine {
        co_await NextFrame;
        throw std::runtime_error("broken");
    };
    const auto empty = []() -> Routine { co_return; };
    stage.host.Start([&]() -> Routine {
        // This routine ends without waiting, so its caller goes on at once and "now" is there
        // before any step.
        co_await empty();
        trace += "now";
        try {
            // The error is thrown in the next step and caught by the caller in that same step.
            co_await fail();
        } catch (const std::runtime_error& error) {
            trace += error.what();
        }
    });
    CHECK(trace == "now");
    stage.world.Step(0.1);
    CHECK(trace == "nowbroken");

    RoutineHandle outer;
    const auto stopOuter = [&]() -> Routine {
        // The caller is stopped while it waits for this routine, so the end of this one must not
        // wake it and "!" must not appear.
        outer.Stop();
        co_return;
    };
    outer = stage.host.Start([&]() -> Routine {
        co_await NextFrame;
        co_await stopOuter();
        trace += "!";
    });
    stage.Run(1);
    CHECK(trace == "nowbroken");
    CHECK(stage.world.Routines().Count() == 0);
}

TEST_CASE("Routines wait for each other, for signals, conditions and real time")
{
    Stage stage;
    std::string trace;
    Signal signal;
    bool open = false;
    const RoutineHandle first = stage.host.Start([&]() -> Routine {
        co_await signal;
        trace += "s";
        co_await Until{[&] { return open; }};
        trace += "u";
    });
    stage.host.Start([&]() -> Routine {
        // The second routine goes on in the same step in which the first one ends, which is why
        // "u" and "f" appear together.
        co_await first;
        trace += "f";
        co_await RealSeconds{1};
        trace += "r";
    });
    stage.Run(1);
    CHECK(trace.empty());
    signal.Raise();
    stage.world.Step(0.1);
    CHECK(trace == "s");
    open = true;
    stage.world.Step(0.1);
    CHECK(trace == "suf");
    // At scale 0 the world's time stands still, and only a wait in real time can still come to its
    // end.
    stage.world.Time().SetScale(0);
    stage.Run(1.1);
    CHECK(trace == "sufr");
}

TEST_CASE("An error ends only its own routine")
{
    // Names the exact message that the failing routine is to report, and outlives the stage in
    // which that happens.
    const ExpectedErrors errors{"A routine of Host failed: expected by a test"};
    Stage stage;
    int steps = 0;
    stage.host.Start([]() -> Routine {
        co_await NextFrame;
        throw std::runtime_error("expected by a test");
    });
    stage.host.Start([&]() -> Routine {
        for (;;) {
            co_await NextFrame;
            ++steps;
        }
    });
    stage.Run(1, 0.25);
    CHECK(steps == 4);
    CHECK(stage.world.Routines().Count() == 1);
}

TEST_CASE("What a wait shows or asks may stop its own routine")
{
    Stage stage;
    int steps = 0;
    // Each lambda stops its own routine through a handle that is set only when Start returns. The
    // counter must stay at 0, as none of the three may go on after its wait.
    RoutineHandle atItsEnd = stage.host.Start([&]() -> Routine {
        co_await During{.5, [&](float share) {
                            if (share == 1) {
                                atItsEnd.Stop();
                            }
                        }};
        ++steps;
    });
    RoutineHandle underway = stage.host.Start([&]() -> Routine {
        co_await During{.5, [&](float) { underway.Stop(); }};
        ++steps;
    });
    RoutineHandle asked = stage.host.Start([&]() -> Routine {
        co_await Until{[&] {
            asked.Stop();
            return true;
        }};
        ++steps;
    });
    stage.world.Step(.25);
    // Shows the waits at half their time, which is where the second routine stops itself. The
    // first does so at its end, in the step that follows.
    stage.world.Present();
    stage.world.Step(.5);
    CHECK(steps == 0);
    CHECK(stage.world.Routines().Count() == 0);
}

TEST_CASE("A visible wait shows its progress only to those who look, and always its end")
{
    Stage stage;
    std::vector<float> shown;
    stage.host.Start([&]() -> Routine { co_await During{1, [&](float at) { shown.push_back(at); }}; });
    stage.world.Step(0.5);
    CHECK(shown.empty());
    stage.world.Present();
    CHECK(shown == std::vector<float>{0.5f});
    // The time is now 1.1, but the share shown is exactly 1. The end is shown by the step itself,
    // without a Present.
    stage.world.Step(0.6);
    CHECK(shown == std::vector<float>{0.5f, 1.f});
}

TEST_CASE("What begins while a frame is shown is seen at its start in that same frame")
{
    struct Newcomer : Component {
        std::string seen;
        RoutineHandle moving;
        void OnStart() override { seen += "started "; }
        void OnPresent() override
        {
            // OnPresent runs in each frame, and the handle keeps it from starting a second
            // routine.
            if (!moving) {
                moving = Start([this]() -> Routine {
                    co_await During{1, [this](float at) { seen += std::to_string(std::lround(4 * at)); }};
                });
            }
        }
    };
    struct Opener : Component {
        Ref<Object> opened;
        void OnPresent() override { opened->SetActive(true); }
    };
    Stage stage;
    Object& hidden = Object::Create("Newcomer", nullptr, false);
    auto& newcomer = hidden.Add<Newcomer>();
    Object::Create("Opener").Add<Opener>().opened = &hidden;
    for (int frame = 0; frame < 3; ++frame) {
        stage.world.Step(0.25);
        stage.world.Present();
    }
    // The first frame opens, starts and shows the newcomer at 0. The next two show the shares .25
    // and .5, which times 4 are 1 and 2.
    CHECK(newcomer.seen == "started 012");
}
