#pragma once

#include <glm/vec2.hpp>

union SDL_Event;

namespace engine::input {

/// Takes fingers, the mouse and the back key from the window's events. The window shows a picture of that
/// many pixels.
void Hear(const SDL_Event& event, glm::vec2 pictureSize);

} // namespace engine::input
