/*
 * Surrounds a box with light that follows its animation. Setup places the rays, two hidden glows
 * and a star emitter, then listens to the animator's marks, and a mark starts Flash afresh.
 * Positions are read once from the box, so it has to stand in its final place by then.
 */
#include "screens/loot_box/box_light.h"

#include "engine/render/animator.h"
#include "engine/scene/object.h"
#include "ui/effects/turning_rays.h"

#include <cmath>

namespace ui {

namespace {

constexpr float MouthHeight = 1.1f;

// Darkens the colour and leaves alpha at 1: an additive sprite shines less the darker its tint is.
engine::Colour Dimmed(const engine::Colour& colour, float share)
{
    return {colour.r * share, colour.g * share, colour.b * share, 1};
}

engine::Sprite& AddLight(engine::Object& parent, const glm::vec3& place, glm::vec2 size,
                         const engine::Colour& tint)
{
    engine::Object& light = engine::Object::Create("Light", &parent);
    light.SetPosition(place);
    auto& sprite = light.Add<engine::Sprite>("pictures/particles/glow.png", size, tint);
    sprite.additive = true;
    sprite.facesCamera = false;
    return sprite;
}

} // namespace

void BoxLight::Setup(engine::Animator& box, const engine::Colour& colour)
{
    const glm::vec3 place = box.Owner().WorldPosition();
    Owner().Add<TurningRays>(place + glm::vec3(0, 1.6f, 4), Dimmed(colour, 0.3f));
    const glm::vec3 mouth = place + glm::vec3(0, MouthHeight, 0);
    inside = AddLight(Owner(), mouth, {2.6f, 1.5f}, engine::Colour::Hex(0x8A7A50));
    above = AddLight(Owner(), mouth + glm::vec3(0, 0.9f, 0.1f), {4.2f, 4.6f}, Dimmed(colour, 0.5f));
    for (const auto& light : {inside, above}) {
        light->visible = false;
    }
    engine::Object& fountain = engine::Object::Create("Stars", &Owner());
    fountain.SetPosition(mouth);
    stars = fountain.Add<engine::ParticleEmitter>("chest_burst", false);
    // The name of the mark isn't looked at. The old flash is stopped first, as two at once would
    // both write the sizes.
    subscriptions += box.OnMark.Subscribe([this](const std::string&) {
        flashing.Stop();
        flashing = Start(Flash());
    });
}

engine::Routine BoxLight::Flash()
{
    stars->Play();
    const glm::vec2 low{2.6f, 1.5f};
    const glm::vec2 high{4.2f, 4.6f};
    inside->visible = above->visible = true;
    co_await engine::During{0.9, [=, this](float share) {
                                // Flares up, then stays as a glow.
                                const float flare = 1 + 0.9f * std::sin(share * 3.14f) * (1 - share);
                                // The glows grow from nothing within the first sixth, 0.15
                                // seconds. The flare is about 1.45 halfway and 1 at the end, so
                                // they settle at `low` and `high`, the sizes they were made with.
                                const float rise = std::min(share * 6, 1.0f);
                                inside->size = low * flare * rise;
                                above->size = high * flare * rise;
                            }};
}

} // namespace ui
