#include "engine/scene/world.h"
#include "foundation/thread/main_thread.h"
#include "foundation/thread/task_runner.h"

#include <doctest/doctest.h>

#include <string>
#include <thread>

using namespace foundation;

TEST_CASE("work reaches the main thread in order")
{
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
