#include "engine/app/frame_loop.h"

#include "engine/app/application.h"
#include "engine/app/crash_reporter.h"
#include "engine/base/log.h"

#include <emscripten/emscripten.h>

#include <exception>
#include <utility>

// The window opens, and the graphics chip gets ready, while the first assets are still on their way.
EM_JS(bool, AreAssetsHere, (), { return Module.assets.areHere; });

namespace engine {

namespace {

std::function<bool()> frame;
std::chrono::steady_clock::time_point next = std::chrono::steady_clock::now();
bool isFirst = true;
bool isShown = false;
bool isInside = false;
bool hasFailed = false;

bool GoesOn()
{
    try {
        return frame();
    } catch (const std::exception& error) {
        Log::Error("[Page] The game has to end: {}", error.what());
        CrashReporter::Write(error.what(), [](int) {}); // nobody knows any more where it was
        Application::Current().Close();                 // what the player has done is saved
        hasFailed = true;
        return false;
    }
}

void CallFrame()
{
    if (!frame || isInside || (isFirst && !AreAssetsHere())) {
        return;
    }
    isInside = true;
    const bool goesOn = GoesOn();
    isInside = false;
    if (!goesOn) {
        emscripten_cancel_main_loop();
        frame = nullptr; // and with it the game
        EM_ASM({ $0 ? Module.onFailure() : Module.onLeave(); }, hasFailed);
        return;
    }
    if (std::exchange(isFirst, false)) {
        EM_ASM({ Module.onPlay(); });
    }
    if (!isShown && !Application::Current().IsCovered()) {
        isShown = true;
        EM_ASM({ Module.onShow(); });
    }
    if (next == NoRest) {
        next = std::chrono::steady_clock::now();
        emscripten_async_call([](void*) { CallFrame(); }, nullptr, 0);
    }
}

} // namespace

void RunFrames(std::function<bool()> called)
{
    frame = std::move(called);
    emscripten_set_main_loop(
        [] {
            // The screen's frames never come to the microsecond.
            if (std::chrono::steady_clock::now() + std::chrono::milliseconds(3) > next) {
                CallFrame();
            }
        },
        0, false);
}

void RestUntil(std::chrono::steady_clock::time_point then)
{
    next = then;
}

void RestUntilWindowEvent() {}

bool LetOthersWork()
{
    return false;
}

} // namespace engine

/// For the page, outside of frames: whether something has thrown it out of the last one.
extern "C" EMSCRIPTEN_KEEPALIVE bool IsInsideFrame()
{
    return engine::isInside;
}

/// For the page, when it can't wait until the screen wants a frame: it is being hidden, or only lets the game
/// do something while a finger's event lasts.
extern "C" EMSCRIPTEN_KEEPALIVE void FrameNow()
{
    engine::CallFrame();
}
