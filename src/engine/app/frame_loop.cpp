/*
 * Runs the frames in a plain loop on the calling thread; the rests block it, for at most 200 ms
 * when waiting for an event.
 */
#include "engine/app/frame_loop.h"

#include <SDL_events.h>

#include <thread>

namespace engine {

void RunFrames(std::function<bool()> frame)
{
    while (frame()) {
    }
}

void RestUntil(std::chrono::steady_clock::time_point next)
{
    std::this_thread::sleep_until(next);
}

void RestUntilWindowEvent()
{
    SDL_WaitEventTimeout(nullptr, 200);
}

bool LetOthersWork()
{
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    return true;
}

} // namespace engine
