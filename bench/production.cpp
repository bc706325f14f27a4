#include "../tests/production/hangar_stage.h"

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

void PlayHangarForAnHour(benchmark::State& state)
{
    const auto stage = FullHangar();
    for (auto _ : state) {
        stage->Run(3600);
    }
}
BENCHMARK(PlayHangarForAnHour)->Unit(benchmark::kMillisecond);

} // namespace
