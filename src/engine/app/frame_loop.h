#pragma once

#include <chrono>
#include <functional>

/// What calls the frames: this program, or the browser that shows it as a page.
namespace engine {

/// Calls frame() again and again until it answers false. In a page this returns at once and the frames come
/// later, so the function has to hold all that they need.
void RunFrames(std::function<bool()> frame);

/// At the end of a frame: there is nothing to do before that moment.
void RestUntil(std::chrono::steady_clock::time_point next);
/// The game works on something and shows nothing meanwhile, so that it needn't wait for the screen either.
constexpr std::chrono::steady_clock::time_point NoRest{};
/// At the end of a frame while the game is off the screen: there is nothing to do before something happens to
/// the window, for a while at least.
void RestUntilWindowEvent();

/// Gives the disk and the network a moment while the program has to wait for them. False where they go on
/// only once it returns, as in a page: then waiting is of no use.
bool LetOthersWork();

} // namespace engine
