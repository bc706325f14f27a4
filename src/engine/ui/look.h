#pragma once

#include "engine/base/colour.h"

#include <string_view>

namespace engine::ui {

struct Gradient {
    Colour top{0, 0, 0, 0};
    Colour bottom{0, 0, 0, 0};
};

/// A shadow or, in a bright colour and without offset, a glow.
struct Shadow {
    float offset = 0; ///< downwards
    float blur = 0;
    float spread = 0;
    Colour colour{0, 0, 0, 0};
};

/// A rounded box with everything that the interface draws on one.
struct BoxLook {
    Gradient face;
    float radius = 0;
    float border = 0;
    Colour edge{0, 0, 0, 0};
    /// The box's foot, which makes a button of it: the face ends this much above the lower border.
    float lip = 0;
    Colour lipColour{0, 0, 0, 0};
    /// How far the face is pushed down.
    float pressed = 0;
    /// How white the upper rim of the face is.
    float highlight = 0;
    Shadow shadow;
    /// The face's upper colour covers this share of a turn, clockwise from the top; the lower one the rest.
    /// Below 0: an ordinary gradient.
    float sweep = -1;
};

/// One colour, or the upper and the lower one. Colours are codes or names of the palette (see ReadColour).
bool ParseText(std::string_view text, Gradient& value);
/// Offset, blur, spread and colour; or "none".
bool ParseText(std::string_view text, Shadow& value);

} // namespace engine::ui
