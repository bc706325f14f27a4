#pragma once

#include "engine/app/control.h"
#include "engine/app/options.h"
#include "engine/base/event.h"
#include "engine/render/device.h"
#include "engine/render/renderer.h"
#include "engine/scene/world.h"
#include "engine/ui/overlay.h"

#include <chrono>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>

namespace engine {

/// The running program: the window or control mode, the frame loop, pause and quit.
class Application {
public:
    Application(std::string title, Options options);
    ~Application();
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;

    static Application& Current();
    static bool Exists() { return current != nullptr; }

    /// Runs until the player closes the game, or until control mode's input ends. Returns the exit code. In a
    /// page it returns at once and the game goes on, so that what it needs has to be `held`.
    int Run(std::shared_ptr<void> held = nullptr);
    /// Ends the loop with the present frame. Everything is on disk before the process ends.
    void Quit() { quitting = true; }
    /// Brings the window back to the player who has put it away.
    void ComeToFront();
    /// The most frames a second that the window shows; never more than its display does.
    void SetFrameRate(double framesPerSecond) { shortestFrame = 1 / framesPerSecond; }
    double FrameRate() const { return 1 / shortestFrame; }
    /// What `Run` does at its end, for who plays by commands without it.
    void Close();
    /// Draws the world as it is, without a window too; time doesn't move.
    const GraphicsDevice& Draw();
    /// A page shows something of its own over the picture: it isn't drawn, while the chip gets ready for it.
    void Cover(bool covers);
    bool IsCovered() const { return isCovered; }
    /// The window is put away, or the machine sleeps.
    bool IsPaused() const { return paused; }
    /// The interface's pictures, while somebody looks; else nothing.
    ui::Overlay* Interface() { return overlay.get(); }
    /// True from the moment at which the game is closed, also while everything is destroyed.
    static bool IsQuitting() { return quitting; }

    /// For work that would hold up a frame: a call does the next piece and says whether there is more. The
    /// picture goes on, and the world stands still until all is done.
    /// `waits`: whether the next one should come later, if there is time.
    void DoInPieces(std::function<bool()> nextPiece, std::function<bool()> waits)
    {
        work = std::move(nextPiece);
        workWaits = std::move(waits);
    }

    const Options& GetOptions() const { return options; }
    /// Of the window or the device's screen, in pixels.
    glm::ivec2 PictureSize() const
    {
        return device ? device->Size() : glm::ivec2(options.width, options.height);
    }
    Control& Commands() { return control; }
    World& GetWorld() { return world; }

    /// The game leaves the screen; raised before the loop stops. What handlers save is on disk before it
    /// sleeps.
    Event<> OnPause;
    Event<> OnResume;
    /// From time to time while the game is off the screen.
    Event<> OnWait;
    /// The game closes; a pause has been raised before. Nothing is destroyed yet.
    Event<> OnQuit;

private:
    void AddCommands();
    int RunWindow(std::shared_ptr<void> held);
    double SecondsSinceFrame();
    /// False at the end of the game.
    bool RunFrame();
    void HearWindow();
    int RunControl();
    void OpenPicture(bool visible);
    void Step(double realSeconds, bool draws = false);
    /// What is on screen for the first time may come with later pictures, when it would take longer than
    /// that.
    const GraphicsDevice& Draw(double patience);
    void Work(double seconds);
    void Pause();
    void Resume();

    static Application* current;
    static bool quitting;
    /// Goes last, when everything else is gone.
    struct Ending {
        ~Ending() { quitting = false; }
    } ending;

    std::string title;
    Options options;
    World world;
    std::unique_ptr<GraphicsDevice> device;
    std::unique_ptr<Renderer> renderer;
    std::unique_ptr<ui::Overlay> overlay;
    Control control;
    std::function<bool()> work;
    std::function<bool()> workWaits;
    struct Moment {
        std::chrono::steady_clock::time_point steady = std::chrono::steady_clock::now();
        std::chrono::system_clock::time_point date = std::chrono::system_clock::now();
    };
    std::optional<Moment> lastFrame;
    double shortestFrame = 1.0 / 120;
    bool isCovered = false;
    bool paused = false;
    bool closed = false;
};

} // namespace engine
