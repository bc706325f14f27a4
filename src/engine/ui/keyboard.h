#pragma once

#include <cstddef>
#include <string>

/// The keyboard that a phone shows over the game.
namespace engine::input {

struct Writing {
    std::string text; ///< what the field holds already
    std::size_t longest = 0;
    bool numbers = false;
};
void ShowKeyboard(const Writing& begun);
void HideKeyboard();

} // namespace engine::input
