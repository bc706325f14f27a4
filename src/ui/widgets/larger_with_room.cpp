#include "ui/widgets/larger_with_room.h"

#include "engine/ui/layout.h"
#include "engine/ui/registry.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(LargerWithRoom);

void LargerWithRoom::OnPresent()
{
    engine::ui::Rect& rect = *Owner().rect;
    const glm::vec2 room{rect.Size().x, rect.Parent()->Size().y};
    if (room == fitted) {
        return;
    }
    fitted = room;
    const float scale = std::clamp(room.y / usual, 1.0f, most);
    // Arranged in so much less width, it fills all of it.
    auto& row = *Owner().Get<engine::ui::Layout>();
    row.padding.right = room.x * (1 - 1 / scale);
    row.Refresh();
    rect.SetOrigin({0, 0.5f});
    rect.SetScale(scale);
}

} // namespace ui
