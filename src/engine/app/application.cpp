#include "engine/app/application.h"

#include "engine/app/control_eyes.h"
#include "engine/app/control_fingers.h"
#include "engine/app/device.h"
#include "engine/app/frame_loop.h"
#include "engine/app/window.h"
#include "engine/audio/sound_device.h"
#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/file_queue.h"
#include "engine/render/camera.h"
#include "engine/render/shader.h"
#include "engine/scene/now.h"
#include "engine/ui/safe_area.h"
#include "engine/ui/templates.h"
#include "engine/ui/touch.h"

#include <SDL.h>
#include <fmt/format.h>

#include <charconv>
#include <cmath>
#include <csignal>
#include <ctime>
#include <fstream>
#include <iostream>
#include <limits>
#include <stdexcept>
#include <utility>

namespace engine {

namespace {

volatile std::sig_atomic_t endSignal = 0;

void NoteEndSignal(int)
{
    endSignal = 1;
}

void HandleEndSignals()
{
    struct sigaction action {};
    action.sa_handler = NoteEndSignal; // without SA_RESTART, so that a waiting read ends too
    sigaction(SIGTERM, &action, nullptr);
    sigaction(SIGINT, &action, nullptr);
    sigaction(SIGHUP, &action, nullptr); // the terminal it was started from has been closed
}

/// In KB, the code and the graphics driver's share included.
int PeakMemory()
{
    std::ifstream status("/proc/self/status");
    std::string word;
    int amount = 0;
    while (status >> word && word != "VmHWM:") {
    }
    status >> amount;
    return amount;
}

constexpr double FrameLength = 1.0 / 60;
constexpr double Endless = std::numeric_limits<double>::infinity();

void FitCameras(glm::ivec2 picture)
{
    Camera::SetAspect(static_cast<float>(picture.x) / static_cast<float>(picture.y));
}

/// After a longer gap the machine itself has slept: the player was away.
constexpr double LongestFrame = 5;

/// Control mode begins on the same day in every new data folder, and later runs go on where the last one
/// ended.
class ControlCalendar {
public:
    DateTime Start()
    {
        std::int64_t ticks = DateTime(2026, 1, 5, 12, 0, 0).Ticks();
        if (const auto stored = ReadFile(path)) {
            std::from_chars(stored->data(), stored->data() + stored->size(), ticks);
        }
        std::filesystem::create_directories(path.parent_path());
        file.open(path);
        Keep(DateTime(ticks, DateTimeKind::Utc));
        return kept;
    }
    void Keep(DateTime now)
    {
        if (now != kept) {
            kept = now;
            // After every command, so without a new file. All these numbers are of one length.
            file.seekp(0) << now.Ticks() << std::flush;
        }
    }

private:
    std::filesystem::path path = DataFolder() / "control-calendar";
    std::ofstream file;
    DateTime kept;
};

} // namespace

Application* Application::current = nullptr;
bool Application::quitting = false;

Application::Application(std::string windowTitle, Options given)
    : title(std::move(windowTitle)), options(std::move(given))
{
    current = this;
    quitting = false;
    SetDataFolder(options.data.empty() ? DefaultDataFolder(title) : options.data);
    ForgetDeviceId();
    HandleEndSignals();
    AddCommands();
    FitCameras({options.width, options.height});
    const auto height = static_cast<float>(options.height);
    ui::SetInsets({static_cast<float>(options.coveredTop) / height,
                   static_cast<float>(options.coveredBottom) / height});
}

Application::~Application()
{
    quitting = true;
    current = nullptr;
}

Application& Application::Current()
{
    return *current;
}

int Application::Run(std::shared_ptr<void> held)
{
    try {
        return options.control ? RunControl() : RunWindow(std::move(held));
    } catch (...) {
        Close(); // whatever ends the game, what the player has done is saved first
        throw;
    }
}

void Application::OpenPicture(bool visible)
{
    if (!device) {
        device = std::make_unique<GraphicsDevice>(title, glm::ivec2(options.width, options.height), visible);
        overlay = std::make_unique<ui::Overlay>(*device);
    }
}

/// Does what there is to do, for about that long.
void Application::Work(double seconds)
{
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    while (work && std::chrono::steady_clock::now() < end && (seconds == Endless || !workWaits())) {
        if (!work()) {
            work = nullptr;
        }
    }
}

void Application::Step(double realSeconds, bool draws)
{
    if (work) {
        const double unnoticed = isCovered ? 0.3 : 0.08; // the picture stands still
        Work(draws ? unnoticed : Endless);
        if (work) {
            world.Time().Skip(realSeconds);
            return;
        }
    }
    world.BeginFrame(realSeconds);
    input::Touches::Get().Update(world.Time().RealTime());
    world.Update();
    SoundDevice::Get().Update();
    if (draws && !isCovered) {
        constexpr double unnoticed = 0.006;
        Draw(unnoticed);
    } else if (draws && !renderer) {
        renderer = std::make_unique<Renderer>(*device);
    } else if (!draws) {
        world.PresentIfWatched();
    }
    world.EndFrame();
}

void Application::Cover(bool covers)
{
    isCovered = covers;
    if (!covers) {
        Shader::FinishAll();
    }
}

const GraphicsDevice& Application::Draw()
{
    return Draw(Endless);
}

const GraphicsDevice& Application::Draw(double patience)
{
    OpenPicture(false);
    if (!renderer && patience == Endless) {
        renderer = std::make_unique<Renderer>(*device);
    }
    FitCameras(device->Size());
    world.Present();
    overlay->Begin(patience);
    device->BeginFrame();
    if (renderer) {
        renderer->Draw();
    }
    overlay->DrawPanels();
    device->BeginOverlay();
    overlay->Draw();
    device->EndFrame();
    if (!renderer) { // the chip compiles what draws the world while the player sees the first picture
        renderer = std::make_unique<Renderer>(*device);
    }
    return *device;
}

void Application::ComeToFront()
{
    if (device && device->Window()) {
        SDL_RestoreWindow(device->Window());
        SDL_RaiseWindow(device->Window());
    }
}

int Application::RunWindow(std::shared_ptr<void> held)
{
    if (!options.headless) {
        OpenPicture(true);
        SoundDevice::Get().Open();
    }
    RunFrames([this, held = std::move(held)] {
        if (RunFrame()) {
            return true;
        }
        Close();
        return false;
    });
    return 0;
}

// The steady clock stands still while the machine sleeps; only the calendar tells for how long.
double Application::SecondsSinceFrame()
{
    const Moment now;
    const Moment before = std::exchange(lastFrame, now).value_or(now);
    const std::chrono::duration<double> passed = now.steady - before.steady;
    const std::chrono::duration<double> byDate = now.date - before.date;
    return byDate.count() > passed.count() + LongestFrame ? byDate.count() : passed.count();
}

bool Application::RunFrame()
{
    const double passed = SecondsSinceFrame();
    const bool wasPaused = paused;
    if (wasPaused) {
        world.Time().Skip(passed);
    }
    HearWindow();
    if (paused) {
        if (!wasPaused) {
            world.Time().Skip(passed);
        }
        OnWait();
        RestUntilWindowEvent();
        return !quitting && !endSignal;
    }
    const bool hasSlept = !wasPaused && passed > LongestFrame;
    if (hasSlept) {
        Pause();
        world.Time().Skip(passed);
        Resume();
    }
    Step(wasPaused || hasSlept ? FrameLength : passed, device != nullptr);
    if (world.Time().Frame() % 30 == 0) {
        ui::Templates::ReloadEdited();
    }
    const std::chrono::duration<double> length(device ? shortestFrame : FrameLength);
    RestUntil(work && !workWaits()
                  ? NoRest
                  : lastFrame->steady +
                        std::chrono::duration_cast<std::chrono::steady_clock::duration>(length));
    return !quitting && !endSignal;
}

void Application::HearWindow()
{
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (device) {
            input::Hear(event, device->Size());
        }
        if (event.type == SDL_QUIT) {
            Quit();
        } else if (event.type == SDL_WINDOWEVENT) {
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED ||
                event.window.event == SDL_WINDOWEVENT_HIDDEN) {
                Pause();
            } else if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED && device) {
                device->FitWindow();
            } else if (event.window.event == SDL_WINDOWEVENT_RESTORED ||
                       event.window.event == SDL_WINDOWEVENT_MAXIMIZED ||
                       event.window.event == SDL_WINDOWEVENT_SHOWN) {
                Resume();
            }
        }
    }
}

int Application::RunControl()
{
    ControlCalendar calendar;
    world.Time().Simulate(calendar.Start());
    std::string line;
    while (!quitting && !endSignal && std::getline(std::cin, line)) {
        if (line.find_first_not_of(" \t\r") == std::string::npos) {
            continue;
        }
        const std::string answer = control.Answer(line);
        if (quitting) {
            Close();
        }
        calendar.Keep(world.Time().UtcNow());
        Arrivals().Wait();
        Files().Wait();
        std::cout << answer << std::endl;
    }
    Close();
    Files().Wait();
    return 0;
}

void Application::AddCommands()
{
    control.Add("advance", "SECONDS", [this](const Arguments& words, JsonWriter&) {
        const double seconds = words.Number(0);
        if (seconds < 0) {
            throw std::invalid_argument("time only goes forward");
        }
        if (!options.control) {
            HearWindow(); // a page takes commands beside its own fingers
        }
        const auto frames = static_cast<std::int64_t>(std::ceil(seconds / FrameLength - 1e-6));
        for (std::int64_t i = 0; i < frames && !quitting && !endSignal; ++i) {
            Step(FrameLength);
        }
    });
    control.Add("away", "SECONDS", [this](const Arguments& words, JsonWriter&) {
        const double seconds = words.Number(0);
        if (seconds < 0) {
            throw std::invalid_argument("time only goes forward");
        }
        Pause();
        world.Time().Skip(seconds);
        Resume();
        Step(FrameLength);
    });
    AddFingerCommands(control, [this] { Step(FrameLength); });
    AddEyeCommands(control);
    control.Add("shot", "FILE", [this](const Arguments& words, JsonWriter& answer) {
        const GraphicsDevice& picture = Draw();
        SavePng(picture.Read(), words.Rest(0));
        answer.Key("drawCalls");
        answer.Int(picture.DrawCalls());
    });
    control.Add("memory", "", [](const Arguments&, JsonWriter& answer) {
        answer.Key("peakMB");
        answer.Int(PeakMemory() / 1000);
    });
    control.Add("quit", "", [this](const Arguments&, JsonWriter&) { Quit(); });
}

void Application::Pause()
{
    if (!paused) {
        Work(Endless); // nobody has to deal with a half of it
        paused = true;
        input::Touches::Get().Clear(); // where they are lifted may never be told
        OnPause();
        SoundDevice::Get().SetPaused(true);
        Files().Wait();
    }
}

void Application::Resume()
{
    if (paused) {
        paused = false;
        tzset(); // the player may have travelled
        SoundDevice::Get().SetPaused(false);
        OnResume();
    }
}

void Application::Close()
{
    quitting = true;
    if (!closed) {
        closed = true;
        if (device && device->Window()) {
            SDL_HideWindow(device->Window()); // for the player it's over; some things are still put away
        }
        Pause();
        OnQuit();
        Files().Wait();
    }
}

} // namespace engine
