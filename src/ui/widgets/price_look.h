#pragma once

#include "engine/ui/button.h"

#include <string_view>

namespace ui {

/// A button that costs something: in its colour while the player can pay, else grey and off.
void SetPayable(engine::ui::Button& button, bool payable, std::string_view colour = "green");

} // namespace ui
