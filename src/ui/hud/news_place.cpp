#include "ui/hud/news_place.h"

#include "engine/ui/button.h"
#include "engine/ui/inspect.h"
#include "engine/ui/registry.h"

#include <algorithm>
#include <vector>

namespace ui {

REGISTER_COMPONENT(NewsPlace);

using engine::ui::Bounds;

void NewsPlace::OnCreate()
{
    highest = Owner().rect->Place().position;
}

bool NewsPlace::MakeRoomFor(engine::Object& news)
{
    constexpr float step = 20;
    constexpr float picture = 48; // reaches beyond the upper edge
    std::vector<Bounds> buttons;
    for (const engine::ui::ObjectInfo& element : engine::ui::List()) {
        if (element.touchable && element.object->Get<engine::ui::Button>()) {
            buttons.push_back(element.place);
        }
    }
    engine::ui::Rect& column = *Owner().rect;
    column.SetPosition(highest);
    Bounds place = engine::ui::Describe(news).place;
    place.max.y += picture;
    for (float down = 0; place.min.y > 0; down += step) {
        if (std::ranges::none_of(buttons,
                                 [&](const Bounds& each) { return !each.Shared(place).IsEmpty(); })) {
            column.SetPosition(highest - glm::vec2(0, down));
            return true;
        }
        place.min.y -= step;
        place.max.y -= step;
    }
    return false;
}

} // namespace ui
