/*
 * Translates SDL's events into the game's touches and text. Positions from the mouse and from
 * fingers are first made shares of the window, then pixels of the picture, then canvas
 * coordinates, so that both reach `Touches` alike. Typed text and key presses go to the focused
 * text field if there is one; only without it does the back key reach `Touches`.
 */
#include "engine/app/window.h"

#include "engine/ui/overlay.h"
#include "engine/ui/text_field.h"
#include "engine/ui/touch.h"

#include <SDL.h>

namespace engine::input {

namespace {

void Write(ui::TextField& field, SDL_Keycode key)
{
    if (key == SDLK_BACKSPACE) {
        field.Erase();
    } else if (key == SDLK_RETURN || key == SDLK_KP_ENTER || key == SDLK_ESCAPE || key == SDLK_AC_BACK) {
        field.End();
    }
}

} // namespace

int FingerOf(std::int64_t number)
{
    // Keeps the low 16 bits and adds 1, so 0 becomes 1 and 0x10002 becomes 3. The result is never
    // 0, which `Hear` uses for the mouse.
    return static_cast<int>(number & 0xFFFF) + 1;
}

void Hear(const SDL_Event& event, glm::vec2 pictureSize)
{
    Touches& touches = Touches::Get();
    const auto onCanvas = [&](glm::vec2 shareOfWindow) {
        return ui::ToCanvas(shareOfWindow * pictureSize, pictureSize);
    };
    const auto mouse = [&](std::uint32_t window, int x, int y) {
        // Starts at 1 so that the division below stays defined if SDL has no such window and
        // leaves the size alone.
        glm::ivec2 size{1};
        SDL_GetWindowSize(SDL_GetWindowFromID(window), &size.x, &size.y);
        return onCanvas(glm::vec2(x, y) / glm::vec2(size));
    };
    constexpr int mouseFinger = 0; // SDL makes mouse events of fingers as well
    const auto finger = [&] { return FingerOf(event.tfinger.fingerId); };
    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT && event.button.which != SDL_TOUCH_MOUSEID) {
            touches.Down(mouseFinger, mouse(event.button.windowID, event.button.x, event.button.y));
        }
        break;
    case SDL_MOUSEMOTION:
        // Motion is passed on whether or not a button is held.
        if (event.motion.which != SDL_TOUCH_MOUSEID) {
            touches.Move(mouseFinger, mouse(event.motion.windowID, event.motion.x, event.motion.y));
        }
        break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT && event.button.which != SDL_TOUCH_MOUSEID) {
            touches.Up(mouseFinger);
        }
        break;
    case SDL_FINGERDOWN:
        touches.Down(finger(), onCanvas({event.tfinger.x, event.tfinger.y}));
        break;
    case SDL_FINGERMOTION:
        touches.Move(finger(), onCanvas({event.tfinger.x, event.tfinger.y}));
        break;
    case SDL_FINGERUP:
        touches.Up(finger());
        break;
    case SDL_TEXTINPUT:
        if (ui::TextField* field = ui::TextField::Focused()) {
            field->Type(event.text.text);
        }
        break;
    case SDL_KEYDOWN:
        if (ui::TextField* field = ui::TextField::Focused()) {
            // Escape and back end the typing here and don't also count as a step back in the game.
            Write(*field, event.key.keysym.sym);
        } else if (event.key.repeat == 0 &&
                   (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK)) {
            touches.Back();
        }
        break;
    default:
        break;
    }
}

} // namespace engine::input
