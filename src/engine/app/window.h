#pragma once

#include <glm/vec2.hpp>

#include <cstdint>

union SDL_Event;

namespace engine::input {

/// Takes fingers, the mouse and the back key from the window's events. The window shows a picture of that
/// many pixels.
void Hear(const SDL_Event& event, glm::vec2 pictureSize);
/// The window system numbers fingers as it likes; the game's touches know this one by another number.
int FingerOf(std::int64_t number);

} // namespace engine::input
