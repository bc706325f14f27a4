#include "../tests/production/hangar_stage.h"
#include "production/view/hangar_scenery.h"

#include <benchmark/benchmark.h>

namespace {

// The fullest hangar there is: fourteen floors with whole crews.
std::unique_ptr<production::HangarStage> FullHangar()
{
    auto stage = std::make_unique<production::HangarStage>(14);
    stage->Open(14, 500);
    stage->Begin();
    stage->Run(60);
    return stage;
}

void StepHangar(benchmark::State& state)
{
    const auto stage = FullHangar();
    for (auto _ : state) {
        stage->world.Step(1 / 60.0);
    }
}
BENCHMARK(StepHangar)->Unit(benchmark::kMicrosecond);

// The same with everything that can be seen of it, up to the drawing.
void ShowHangar(benchmark::State& state)
{
    production::HangarStage stage(14);
    auto& scenery = stage.mission.Owner().Add<production::HangarScenery>();
    scenery.Setup(stage.mission);
    stage.Open(14, 500);
    stage.Begin();
    scenery.Refresh(false);
    stage.Run(60);
    for (auto _ : state) {
        stage.Run(1 / 60.0, 60, true);
    }
}
BENCHMARK(ShowHangar)->Unit(benchmark::kMicrosecond);

void PlayHangarForAnHour(benchmark::State& state)
{
    const auto stage = FullHangar();
    for (auto _ : state) {
        stage->Run(3600);
    }
}
BENCHMARK(PlayHangarForAnHour)->Unit(benchmark::kMillisecond);

} // namespace
