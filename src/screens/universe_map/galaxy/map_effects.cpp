#include "screens/universe_map/galaxy/map_effects.h"

#include "engine/render/sprite.h"

#include <fmt/format.h>

namespace ui {

void Nebula::Dress()
{
    Body().tint = colour;
    for (int bank = 1; bank <= 3; ++bank) {
        engine::Object& cloud = engine::Object::Create("Cloud", &Owner());
        cloud
            .Add<engine::Sprite>(fmt::format("pictures/galaxy/nebula_{}.png", bank), glm::vec2(4.6f, 3.4f),
                                 colour)
            .order = 2;
        cloud.Add<OnNode>(fmt::format("Cloud{}", bank));
    }
}

engine::Routine Nebula::Dissolve()
{
    co_await Unlock();
    Show("");
}

} // namespace ui
