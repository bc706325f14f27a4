#include "engine/data/json.h"
#include "late_game.h"

#include <benchmark/benchmark.h>

namespace {

void WriteLateGameSave(benchmark::State& state)
{
    const core::GameSaveFile save = LateGame();
    size_t bytes = 0;
    for (auto _ : state) {
        bytes = engine::ToJson(save).size();
    }
    state.counters["KB"] = static_cast<double>(bytes) / 1000;
}
BENCHMARK(WriteLateGameSave)->Unit(benchmark::kMillisecond);

void ReadLateGameSave(benchmark::State& state)
{
    const std::string text = engine::ToJson(LateGame());
    for (auto _ : state) {
        core::GameSaveFile save;
        if (!engine::FromJson(text, save)) {
            state.SkipWithError("unreadable");
        }
    }
}
BENCHMARK(ReadLateGameSave)->Unit(benchmark::kMillisecond);

} // namespace
