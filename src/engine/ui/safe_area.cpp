#include "engine/ui/safe_area.h"

#include "engine/ui/canvas.h"

namespace engine::ui {

namespace {
Insets insets;
}

void SetInsets(const Insets& covered)
{
    insets = covered;
}

Bounds SafeArea()
{
    const Bounds all = PictureBounds();
    const float height = all.Size().y;
    return {{all.min.x, all.min.y + insets.bottom * height}, {all.max.x, all.max.y - insets.top * height}};
}

} // namespace engine::ui
