/*
 * Shows and hides the keyboard by starting and stopping SDL's text input.
 */
#include "engine/ui/keyboard.h"

#include <SDL_keyboard.h>

namespace engine::input {

void ShowKeyboard(const Writing&)
{
    SDL_StartTextInput();
}

void HideKeyboard()
{
    SDL_StopTextInput();
}

} // namespace engine::input
