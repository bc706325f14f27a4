/*
 * Checks the runner, the handle that allows one run at a time, the delayed calls and the waits, by
 * stepping a world and comparing a log of words. Work writes when it begins and ends, the handle's
 * event writes when a run is complete, and a missing word proves that a run was cut short. The
 * last test steps a routine by hand, without the runner.
 */
#include "engine/scene/world.h"
#include "expected_errors.h"
#include "foundation/routine/coroutine_runner.h"
#include "foundation/routine/yielder.h"
#include "foundation/spare/manual_coroutine_runner.h"
#include "foundation/spare/more_waits.h"
#include "foundation/spare/unique_coroutine.h"

#include <doctest/doctest.h>

#include <string>

using namespace foundation;
using engine::Routine;

namespace {

struct Fixture {
    engine::World world;
    CoroutineRunner& host = CoroutineRunner::Instance();
    UniqueCoroutine unique{host};
    std::string log;
    // Declared after the log and the handle, so it is destroyed before them. It writes "early" if
    // the handle still claims to run when it reports completion.
    engine::Subscription completion =
        unique.OnCoroutineFullyExecuted.Subscribe([this] { log += unique.IsRunning() ? "early " : "done "; });

    // The name is taken by value because the routine outlives the call, and a reference to a
    // temporary would dangle after the first wait. A plus says that the handle counted as running
    // when the work began, a minus that it didn't.
    Routine Work(std::string name, int frames)
    {
        log += name + (unique.IsRunning() ? "+ " : "- ");
        for (int i = 0; i < frames; ++i) {
            co_await engine::NextFrame;
        }
        log += name + ". ";
    }
};

} // namespace

TEST_CASE_FIXTURE(Fixture, "a second start replaces the first run")
{
    unique.Start(Work("a", 2));
    unique.Start(Work("b", 1));
    for (int i = 0; i < 3; ++i) {
        world.Step(0.1);
    }
    // The first run neither ends nor reports completion once it is replaced.
    CHECK(log == "a+ b+ b. done ");
    CHECK_FALSE(unique.IsRunning());

    log.clear();
    unique.Start(Work("c", 0));
    // Without a wait the work ends inside Start, yet the handle counts as running during it and
    // reports completion.
    CHECK(log == "c+ c. done ");
    CHECK_FALSE(unique.IsRunning());

    log.clear();
    unique.Start(Work("d", 1));
    unique.Stop();
    world.Step(0.1);
    CHECK(log == "d+ ");
}

TEST_CASE_FIXTURE(Fixture, "a routine may restart or stop itself from any step")
{
    int rounds = 0;
    // Named through std::function so that the routine can start itself again. Four rounds are
    // replaced by their successor and only the fifth ends by itself, hence a single "done".
    std::function<Routine()> cycle = [&]() -> Routine {
        co_await engine::NextFrame;
        if (++rounds < 5) {
            unique.Start(cycle);
        }
    };
    unique.Start(cycle);
    for (int i = 0; i < 10; ++i) {
        world.Step(0.1);
    }
    CHECK(rounds == 5);
    CHECK(log == "done ");

    log.clear();
    unique.Start([&]() -> Routine {
        // This happens inside the outer Start, before it has returned. The inner run must stay in
        // charge, and the outer one must not get past its wait.
        unique.Start(Work("inner", 1));
        co_await engine::NextFrame;
        log += "outer lives ";
    });
    CHECK(unique.IsRunning());
    world.Step(0.1);
    world.Step(0.1);
    CHECK(log == "inner+ inner. done ");

    log.clear();
    unique.Start([&]() -> Routine {
        // Stopping in the first step must hold even though Start is still at work and could mark
        // the run as active afterwards.
        unique.Stop();
        co_await engine::NextFrame;
        log += "lives ";
    });
    CHECK_FALSE(unique.IsRunning());
    world.Step(0.1);
    CHECK(log.empty());
}

TEST_CASE_FIXTURE(Fixture, "a run that is cut short leaves its handle ready for the next")
{
    const ExpectedErrors errors{"A routine of Coroutine Runner failed: expected by a test",
                                "A routine can't start on Coroutine Runner"};
    // The exception ends only this routine: it goes to the log with its message, and the handle is
    // free again.
    unique.Start([&]() -> Routine {
        co_await engine::NextFrame;
        throw std::runtime_error("expected by a test");
    });
    world.Step(0.1);
    CHECK_FALSE(unique.IsRunning());

    unique.Start(Work("a", 5));
    // An inactive owner ends its routines. A start is then refused with a logged error and the
    // work never begins, so "b" leaves no trace in the log.
    host.Owner().SetActive(false);
    CHECK_FALSE(unique.IsRunning());
    CHECK_FALSE(unique.CanStart());
    unique.Start(Work("b", 0));
    CHECK(log == "a+ ");

    host.Owner().DestroyNow();
    // A destroyed host is a mistake of the caller and throws, whereas asking for the instance
    // again gives a living one.
    CHECK_THROWS_AS(unique.Start(Work("c", 0)), std::logic_error);
    CHECK(CoroutineRunner::Instance().Owner().IsActive());

    UniqueCoroutine other(CoroutineRunner::Instance());
    {
        UniqueCoroutine shortLived(CoroutineRunner::Instance());
        shortLived.Start(Work("d", 1));
    }
    world.Step(0.1);
    // The minus is there because Work asks the fixture's handle, not the short-lived one. The
    // missing "d." shows that a handle takes its run along when it is destroyed.
    CHECK(log == "a+ d- ");
}

TEST_CASE_FIXTURE(Fixture, "delayed calls")
{
    DelayCall(host, 0.25, [&] { log += "seconds "; });
    DelayCall(host, [&] { log += "next "; });
    DelayCallByFrames(host, 2, [&] { log += "frames "; });
    CoroutineRunner::DelayCallByFrames(0, [&] { log += "now "; });
    CoroutineRunner::DelayCall(Yielder::Wait(0), [&] { log += "nothing "; });
    // Zero frames and a wait of zero call back at once, before the world has stepped.
    CHECK(log == "now nothing ");
    for (int i = 0; i < 3; ++i) {
        world.Step(0.1);
    }
    // With steps of 0.1, "next" comes in the first, "frames" in the second and "seconds" in the
    // third, when 0.3 has passed 0.25.
    CHECK(log == "now nothing next frames seconds ");

    engine::Object& gone = engine::Object::Create("Gone");
    DelayCall(gone.Add<CoroutineRunner>(), 0.15, [&] { log += "never "; });
    // Destroyed before the 0.15 seconds are over, the owner takes the pending call with it.
    gone.Destroy();
    world.Step(0.1);
    world.Step(0.1);
    CHECK(log.find("never") == std::string::npos);
}

TEST_CASE_FIXTURE(Fixture, "waits for a session and for an event")
{
    engine::Event<> event;
    const EventAwaiter awaiter(event);
    bool session = false;
    Yielder::SetGameSessionTest([&] { return session; });
    host.StartCoroutine([&]() -> Routine {
        co_await Yielder::WaitForGameSession();
        log += "session ";
        co_await awaiter.Task();
        log += "event ";
    });
    world.Step(0.1);
    CHECK(log.empty());
    session = true;
    world.Step(0.1);
    event.Raise();
    event.Raise();
    // The first raise used up the subscription, so the second finds no listener and "event" is
    // written once.
    CHECK_FALSE(event.HasSubscribers());
    world.Step(0.1);
    CHECK(log == "session event ");
    // The test set above refers to a local variable and is kept beyond this function, so it must
    // be replaced before that variable goes.
    Yielder::SetGameSessionTest([] { return false; });
}

TEST_CASE("a routine stepped by hand doesn't care what it waits for")
{
    engine::World world;
    foundation::ManualCoroutineRunner runner;
    int steps = 0;
    const auto count = [&]() -> engine::Routine {
        for (;;) {
            ++steps;
            co_await engine::Seconds{1000};
        }
    };
    runner.StartCoroutine(count());
    // Starting only stores the routine. Each MoveNext runs it to its next wait, whatever the wait
    // asks for.
    CHECK(steps == 0);
    CHECK(runner.MoveNext());
    CHECK(runner.MoveNext());
    CHECK(steps == 2);
    // The routine never ends, so MoveToEnd needs this condition to return.
    runner.moveToEndBreak = [&] { return steps == 7; };
    runner.MoveToEnd();
    CHECK(steps == 7);
    runner.StopCoroutine();
    CHECK_FALSE(runner.MoveNext());
    CHECK_FALSE(runner.IsRunning());
}
