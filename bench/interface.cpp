#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "engine/ui/templates.h"
#include "engine/ui/text.h"
#include "engine/ui/touch.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

/// 500 rows of a button with a picture and a price, in a list: 2,000 elements and more.
Object& FullInterface()
{
    Object& canvas = ui::Rect::Create("Canvas").Owner();
    canvas.Add<ui::Canvas>();
    ui::Rect& list = ui::Rect::Create("List", &canvas);
    list.Stretch();
    list.Owner().Add<ui::Layout>().flow = ui::Flow::Column;
    for (int i = 0; i < 500; ++i) {
        ui::Templates::Make("widgets/PriceButton", &ui::Rect::Create("Row", &list.Owner()).Owner());
    }
    return canvas;
}

void Frame(World& world)
{
    input::Touches::Get().Update(world.Time().RealTime());
    world.BeginFrame(1.0 / 60);
    world.Update();
    world.Present();
    world.EndFrame();
    ui::Rect::Settle();
}

void InterfaceAtRest(benchmark::State& state)
{
    World world;
    FullInterface();
    Frame(world);
    for (auto _ : state) {
        Frame(world);
    }
}
BENCHMARK(InterfaceAtRest)->Unit(benchmark::kMicrosecond);

// A busy frame of the engine: 500 routines that wait a second or so each, beside the 2,000 elements.
void InterfaceWith500Routines(benchmark::State& state)
{
    World world;
    FullInterface();
    int steps = 0;
    const auto work = [&steps](double pause) -> Routine {
        for (;;) {
            co_await Seconds{pause};
            ++steps;
        }
    };
    for (int i = 0; i < 500; ++i) {
        world.Routines().Start(nullptr, work(0.5 + 0.002 * i));
    }
    Frame(world);
    for (auto _ : state) {
        Frame(world);
    }
}
BENCHMARK(InterfaceWith500Routines)->Unit(benchmark::kMicrosecond);

void ResumeRoutines(benchmark::State& state)
{
    World world;
    const auto work = []() -> Routine {
        for (;;) {
            co_await Seconds{0.01};
        }
    };
    for (int i = 0; i < 500; ++i) {
        world.Routines().Start(nullptr, work());
    }
    for (auto _ : state) {
        world.Step(1);
    }
    state.SetItemsProcessed(state.iterations() * 500 * 100);
}
BENCHMARK(ResumeRoutines)->Unit(benchmark::kMillisecond);

void InterfaceWithTenCounters(benchmark::State& state)
{
    World world;
    const auto texts = FullInterface().FindAll<ui::Text>();
    Frame(world);
    int number = 0;
    for (auto _ : state) {
        for (std::size_t i = 0; i < 10; ++i) {
            texts[i * 50]->SetText(std::to_string(++number));
        }
        Frame(world);
    }
}
BENCHMARK(InterfaceWithTenCounters)->Unit(benchmark::kMicrosecond);

void MakeRowFromTemplate(benchmark::State& state)
{
    World world;
    for (auto _ : state) {
        ui::Templates::Make("widgets/PriceButton").DestroyNow();
    }
}
BENCHMARK(MakeRowFromTemplate)->Unit(benchmark::kMicrosecond);

} // namespace
