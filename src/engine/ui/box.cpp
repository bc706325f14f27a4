/*
 * Draws its look over the settled area, an edge without alpha taking the ink.
 */
#include "engine/ui/box.h"

#include "engine/ui/painter.h"

namespace engine::ui {

void Box::Draw(Painter& painter) const
{
    BoxLook drawn = look;
    if (drawn.edge.a == 0) {
        drawn.edge = painter.brush.ink;
    }
    painter.Box(drawn, {0, 0}, Area().SettledSize());
}

} // namespace engine::ui
