#include "../tests/engine/render/hangar_scene.h"
#include "engine/render/device.h"
#include "engine/render/renderer.h"

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

namespace {

// A full hangar at the size of a phone's window. The camera is the game's: some four floors at a time, and
// all of them from afar.
void DrawHangar(benchmark::State& state)
{
    engine::World world;
    HangarScene scene(15, 15, 4);
    scene.camera->Owner().SetPosition({0, 20, -30.0f * static_cast<float>(state.range(0))});
    engine::GraphicsDevice device("bench", {540, 960}, false);
    engine::Renderer renderer(device);
    const auto draw = [&] {
        device.BeginFrame();
        renderer.Draw();
        device.EndFrame();
        glFinish();
    };
    draw(); // the driver compiles its shaders now
    for (auto _ : state) {
        draw();
    }
    state.counters["draws"] = device.DrawCalls();
}
BENCHMARK(DrawHangar)
    ->ArgName("away")
    ->Arg(1)
    ->Arg(3)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

} // namespace
