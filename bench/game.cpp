// The real game with everything a player can have, as he meets it.

#include "../tests/core/save/save_folder.h"
#include "../tests/game/running_game.h"
#include "boosts/gifts/gift_manager.h"
#include "boosts/incidents/incident_manager.h"
#include "core/save/game_session_model.h"
#include "engine/render/device.h"
#include "engine/ui/overlay.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/touch.h"
#include "late_game.h"
#include "production/camera/camera_drag.h"
#include "screens/universe_map/universe_map.h"
#include "ui/command_table/full_page.h"
#include "ui/command_table/shop.h"

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>

namespace {

/// A data folder with that save.
struct LateGameFolder : SaveFolder {
    LateGameFolder()
    {
        core::Persistence::Overwrite(std::make_shared<core::GameSaveFile>(LateGame()));
        core::Persistence::WaitForDisk();
        core::Persistence::Unload();
    }
};

struct FullGame {
    FullGame()
    {
        game.Load();
        core::Get<ui::UniverseMap>().Close(); // who has many hangars starts there
        game.Command("advance 60");
        core::Get<boosts::IncidentManager>().BreakOut(core::HangarSession::Current()->Info(),
                                                      boosts::IncidentKind::Party);
        core::Get<boosts::GiftManager>().BringNow();
        game.Command("advance 5");
    }
    LateGameFolder folder;
    RunningGame game{folder.path};
};

// Without a window: one step is a 60th of a second.
void StepFullestHangar(benchmark::State& state)
{
    FullGame full;
    for (auto _ : state) {
        full.game.World().Step(1.0 / 60);
    }
    state.counters["times_real_time"] =
        benchmark::Counter(1.0 / 60, benchmark::Counter::kIsIterationInvariantRate);
}
BENCHMARK(StepFullestHangar)->Unit(benchmark::kMicrosecond);

// A whole frame but for the drawing itself.
void FrameOfFullestHangar(benchmark::State& state)
{
    FullGame full;
    engine::World& world = full.game.World();
    for (auto _ : state) {
        engine::input::Touches::Get().Update(world.Time().RealTime());
        world.BeginFrame(1.0 / 60);
        world.Update();
        world.Present();
        world.EndFrame();
        engine::ui::Rect::Settle();
    }
}
BENCHMARK(FrameOfFullestHangar)->Unit(benchmark::kMicrosecond);

void DrawFullestHangar(benchmark::State& state)
{
    FullGame full;
    int draws = engine::Application::Current().Draw().DrawCalls(); // the driver compiles its shaders now
    for (auto _ : state) {
        full.game.World().Step(1.0 / 60);
        draws = engine::Application::Current().Draw().DrawCalls();
        glFinish();
    }
    state.counters["draws"] = draws;
}
BENCHMARK(DrawFullestHangar)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

// The interface without the world behind it, in a picture so small that the chip hardly counts. Something
// always moves: signs breathe, workers carry goods, a finger scrolls the shop.
void DrawInterface(benchmark::State& state)
{
    FullGame full;
    engine::World& world = full.game.World();
    engine::ui::ScrollView* list = nullptr;
    if (state.range(0) != 0) {
        ui::Shop::Open();
        full.game.Command("advance 1");
        list = ui::BaseFullscreenUI::CurrentOpenUI()->Owner().Find<engine::ui::ScrollView>();
    }
    engine::GraphicsDevice device("bench", {54, 96}, false);
    engine::ui::Overlay overlay(device);
    float way = 0;
    const auto present = [&] {
        world.Step(1.0 / 60);
        if (list) {
            list->SetOffset({0, 1500 + 1500 * std::sin(way += 0.01f)});
        }
        world.Present();
        device.BeginFrame();
    };
    const auto draw = [&] {
        overlay.Begin(1);
        overlay.DrawPanels();
        device.BeginOverlay();
        overlay.Draw();
    };
    present();
    draw(); // reads the pictures
    for (auto _ : state) {
        state.PauseTiming();
        device.EndFrame();
        glFinish();
        present();
        state.ResumeTiming();
        draw();
    }
    state.counters["draws"] = device.DrawCalls();
}
BENCHMARK(DrawInterface)->ArgName("shop")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void SwitchHangar(benchmark::State& state)
{
    FullGame full;
    const auto& owned = core::GameSession::Current()->Model().availableHangars;
    std::size_t next = 0;
    for (auto _ : state) {
        core::GameSession::Current()->ChangeGameContext(owned[++next % owned.size()]);
        full.game.World().Step(1.0 / 60);
    }
}
BENCHMARK(SwitchHangar)->Unit(benchmark::kMillisecond);

void OpenMap(benchmark::State& state)
{
    FullGame full;
    ui::UniverseMap& map = core::Get<ui::UniverseMap>();
    for (auto _ : state) {
        map.Open();
        full.game.World().Present();
        engine::ui::Rect::Settle();
        state.PauseTiming();
        map.Close();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenMap)->Unit(benchmark::kMillisecond);

// With a finger that throws it up and down.
void FrameOfMap(benchmark::State& state)
{
    FullGame full;
    engine::World& world = full.game.World();
    ui::UniverseMap& map = core::Get<ui::UniverseMap>();
    map.Open();
    float y = 0;
    for (auto _ : state) {
        map.Drag().SetPosition({0, 20 + 17 * std::sin(y += 0.01f)});
        world.BeginFrame(1.0 / 60);
        world.Update();
        world.Present();
        world.EndFrame();
        engine::ui::Rect::Settle();
    }
}
BENCHMARK(FrameOfMap)->Unit(benchmark::kMicrosecond);

// What a save costs the frame in which it is made.
void SaveLateGame(benchmark::State& state)
{
    const FullGame full;
    for (auto _ : state) {
        core::GameSession::Current()->Save();
        state.PauseTiming();
        core::Persistence::WaitForDisk();
        state.ResumeTiming();
    }
}
BENCHMARK(SaveLateGame)->Unit(benchmark::kMillisecond)->Iterations(50);

// From the process's start until the player can play, or until he has seen the first picture, which brings
// the graphics driver with it. The logos' own time is skipped.
void StartGame(benchmark::State& state)
{
    const LateGameFolder folder;
    const std::string play = fmt::format(
        R"(printf 'advance 2.2\nsave\n{}\nmemory\nquit\n' | {} --control --data {} --size 540x960 2>/dev/null)",
        state.range(0) != 0 ? "shot " + (folder.path / "start.png").string() : "help", COBALTLINE_BINARY,
        folder.path.string());
    std::array<char, 4096> line{};
    for (auto _ : state) {
        std::FILE* answers = popen(play.c_str(), "r");
        const auto listen = [&] {
            if (!std::fgets(line.data(), line.size(), answers) ||
                !std::string_view(line.data()).starts_with(R"({"ok":true)")) {
                state.SkipWithError("the game doesn't start");
            }
        };
        listen();
        listen();
        listen();
        state.PauseTiming();
        listen();
        state.counters["peak_MB"] = std::atof(std::strrchr(line.data(), ':') + 1);
        pclose(answers);
        state.ResumeTiming();
    }
}
BENCHMARK(StartGame)
    ->ArgName("picture")
    ->Arg(0)
    ->Arg(1)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(5);

} // namespace
