#pragma once

#include "engine/ui/text.h"

#include <string_view>

namespace ui {

/// Shows the words, or hides the element when there are none.
inline void ShowWords(engine::Object& element, std::string_view words)
{
    element.SetActive(!words.empty());
    if (!words.empty()) {
        element.Find<engine::ui::Text>()->SetText(words);
    }
}

} // namespace ui
