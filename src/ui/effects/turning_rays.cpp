#include "ui/effects/turning_rays.h"

#include "engine/render/sprite.h"
#include "engine/scene/world.h"

#include <cmath>

namespace ui {

void TurningRays::OnCreate()
{
    const auto add = [this](const char* picture, float size) -> engine::Object& {
        engine::Object& light = engine::Object::Create(picture, &Owner());
        light.SetPosition(place);
        auto& sprite = light.Add<engine::Sprite>(picture, glm::vec2(size), tint);
        sprite.additive = true;
        sprite.facesCamera = false;
        return light;
    };
    add("pictures/particles/glow.png", 11);
    rays = &add("pictures/particles/rays.png", 17);
}

void TurningRays::OnPresent()
{
    constexpr double degreesPerSecond = 12;
    const double angle = engine::World::Current().Time().Time() * degreesPerSecond;
    rays->SetAngles({0, 0, static_cast<float>(std::fmod(angle, 360))});
}

} // namespace ui
