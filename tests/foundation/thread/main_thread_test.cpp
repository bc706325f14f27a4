#include "engine/scene/world.h"
#include "expected_errors.h"
#include "foundation/spare/task_runner.h"
#include "foundation/thread/main_thread.h"

#include <doctest/doctest.h>

#include <coroutine>
#include <exception>
#include <string>
#include <thread>

using namespace foundation;

TEST_CASE("work reaches the main thread in order")
{
    const ExpectedErrors errors{"A scheduled action failed: expected by a test"};
    engine::World world;
    MainThread::Initialize();
    std::string done;

    MainThread::Schedule([&] {
        MainThread::Schedule([&] { done += "inner "; });
        done += "outer ";
    });
    CHECK(done == "inner outer ");

    std::future<int> failing;
    std::thread([&] {
        failing = MainThread::ScheduleTask([]() -> int { throw std::runtime_error("expected"); });
        MainThread::Schedule([&] {
            done += MainThread::IsOnMainThread() ? "first " : "elsewhere ";
            throw std::runtime_error("expected by a test");
        });
        MainThread::Schedule([&] { done += "second "; });
    }).join();
    CHECK(done == "inner outer ");
    world.Step(0.1);
    CHECK(done == "inner outer first ");
    CHECK_THROWS_WITH(failing.get(), "expected");
    world.Step(0.1);
    CHECK(done == "inner outer first second ");
}

TEST_CASE("an action may wait for a thread that schedules something itself")
{
    engine::World world;
    MainThread::Initialize();
    int later = 0;
    std::thread([&] {
        MainThread::Schedule([&] { std::thread([&] { MainThread::Schedule([&] { ++later; }); }).join(); });
    }).join();
    world.Step(0.1);
    CHECK(later == 0);
    world.Step(0.1);
    CHECK(later == 1);
}

namespace {

/// Runs at once and belongs to nobody.
struct Detached {
    struct promise_type {
        Detached get_return_object() { return {}; }
        std::suspend_never initial_suspend() noexcept { return {}; }
        std::suspend_never final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { std::terminate(); }
    };
};

Detached GoOver(std::string& places)
{
    places += MainThread::IsOnMainThread() ? "main " : "other ";
    co_await MainThread::Context();
    places += MainThread::IsOnMainThread() ? "main " : "other ";
    co_await MainThread::Context(); // already there
    places += "at once ";
}

} // namespace

TEST_CASE("a coroutine of another thread goes on on the main thread")
{
    engine::World world;
    MainThread::Initialize();
    std::string places;
    std::thread([&] { GoOver(places); }).join();
    CHECK(places == "other ");
    world.Step(0.1);
    CHECK(places == "other main at once ");
}

TEST_CASE("tasks run on other threads and give their result")
{
    TaskRunner runner(1);
    const auto start = std::chrono::steady_clock::now();
    auto late = runner.Delay(engine::TimeSpan::FromMilliseconds(20));
    auto soon = runner.Run([] { return std::this_thread::get_id(); });
    CHECK(soon.get() != std::this_thread::get_id());
    late.get();
    CHECK(std::chrono::steady_clock::now() - start >= std::chrono::milliseconds(20));
    CHECK_THROWS(runner.Run([] { throw std::runtime_error("expected"); }).get());
}
