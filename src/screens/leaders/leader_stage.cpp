/*
 * Draws a leader in front of his hangar's picture with a camera of its own. OnAttach builds the
 * camera, the backdrop, two lights and the figure. ShowPlace and ShowLeader then choose what they
 * look like, and OnPresent places them in each frame so that the figure fills the given screen
 * element. Until ShowLeader has named that element, nothing is placed.
 */
#include "screens/leaders/leader_stage.h"

#include "engine/render/environment.h"
#include "engine/render/particles.h"
#include "engine/render/texture.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "production/leaders/leader_view.h"
#include "production/view/leader_actor.h"
#include "ui/looks/item_picture.h"

#include <cmath>

namespace ui {

namespace {

// Far from every hangar and from the chests, so that nothing of them is in the picture.
constexpr glm::vec3 Stage{6000, 0, 0};
// Distances from the camera; the figure is nearest, the lights are behind him and the backdrop is
// last.
constexpr float FigureDepth = 12;
constexpr float LightDepth = 16;
constexpr float BackdropDepth = 30;
// The model height that just fills the element; shorter leaders stay below its upper edge.
constexpr float TallestHat = 2.9f;
constexpr float PictureShape = 9.0f / 16;
constexpr float StandsAt = 0.07f; // of the picture's height

} // namespace

void LeaderStage::OnAttach()
{
    auto& environment = Owner().Add<engine::Environment>();
    environment.sky.steps = {{0, engine::Colour::Hex(0x120C2E)}, {1, engine::Colour::Hex(0x3B2C8C)}};

    engine::Object& eye = engine::Object::Create("Camera", &Owner());
    eye.SetPosition(Stage + glm::vec3(0, 1, -FigureDepth));
    eye.SetAngles({4, 0, 0});
    camera = eye.Add<engine::Camera>();
    camera->fieldOfView = 24;
    camera->order = 5;

    engine::Object& scenery = engine::Object::Create("Backdrop", &Owner());
    backdrop = scenery.Add<engine::Sprite>();
    backdrop->tint = engine::Colour::Hex(0x7C70B4);
    backdrop->order = -3;
    glow = AddLight("pictures/particles/glow.png", 7, engine::Colour::Hex(0x2A2258));
    rays = AddLight("pictures/particles/rays.png", 9, engine::Colour::Hex(0x2E2560));

    engine::Object& body = engine::Object::Create("Figure", &Owner());
    body.SetAngles({0, 14, 0});
    figure = body.Add<engine::ModelRenderer>();
    figure->shadow = 1.6f;
    animator = body.Add<engine::Animator>();
    animator->AddState({.name = "Idle", .clip = "Idle", .loops = true});
    // Each gesture plays once and then fades back to Idle.
    for (const char* gesture : {"Greet", "Talk", "Boost"}) {
        animator->AddState({.name = gesture, .clip = gesture, .next = "Idle", .fadeToNext = 0.2f});
    }
}

// Added to what is behind it, so a brighter tint means a stronger light. It doesn't turn to the
// camera by itself, which leaves its angle to OnPresent. Its order puts it in front of the
// backdrop at -3.
engine::Sprite& LeaderStage::AddLight(const char* picture, float size, const engine::Colour& tint)
{
    engine::Object& light = engine::Object::Create("Light", &Owner());
    auto& sprite = light.Add<engine::Sprite>(picture, glm::vec2(size), tint);
    sprite.additive = true;
    sprite.facesCamera = false;
    sprite.order = -2;
    return sprite;
}

void LeaderStage::ShowPlace(core::HangarId hangar)
{
    backdrop->picture = &engine::Texture::Get("pictures/" + HangarBackground(hangar) + ".png");
}

// Null shows the empty stand. It counts as being here, which also keeps the later tests from
// reading a null leader.
void LeaderStage::ShowLeader(const production::SuperWorkerView* leader, engine::ui::Rect& element)
{
    place = element;
    figure->SetModel(leader ? production::LeaderModel(leader->Id()) : "leader_stand");
    const bool isHere = !leader || leader->IsUnlocked();
    const bool isKnown = isHere || leader->IsAcquired();
    // Unlocked leaders and the stand keep their own colours, an acquired one who hasn't joined is
    // dimmed, and any other is nearly black.
    figure->tint = isKnown ? isHere ? engine::Colour() : engine::Colour::Hex(0x8C8CA8)
                           : engine::Colour::Hex(0x07051A); // who hasn't been met is a silhouette
    figure->saturation = isHere ? 1 : 0.25f;
    // Rays are for unlocked leaders only, not for the stand.
    rays->visible = leader && isHere;
    Play("Greet");
}

// The cloud is a child of the figure, so its place is relative to him and it moves and grows with
// him. The size scales both ends of the effect's range.
void LeaderStage::AddParticles(const char* effect, const glm::vec3& at, float size)
{
    engine::Object& cloud = engine::Object::Create(effect, &figure->Owner());
    cloud.SetPosition(at);
    engine::ParticleEffect& look = cloud.Add<engine::ParticleEmitter>(effect).effect;
    look.size = {look.size.low * size, look.size.high * size};
}

// Turns him to the front and warms the lights. Nothing in this class sets tints or angle back
// afterwards.
void LeaderStage::Celebrate()
{
    AddParticles("level_up", {0, 0, 0.5f}, 0.4f);
    AddParticles("confetti", {0, 4, 3}, 0.4f);
    glow->tint = engine::Colour::Hex(0x7A5A20);
    rays->tint = engine::Colour::Hex(0x8A6A30);
    figure->Owner().SetAngles({0, 0, 0});
    Play("Dance");
}

// Does nothing while the animator isn't running; the clip isn't kept for later.
void LeaderStage::Play(std::string_view clip)
{
    if (animator->IsRunning()) {
        animator->CrossFade(clip, 0.2f);
    }
}

void LeaderStage::OnPresent()
{
    if (!place) {
        return;
    }
    const auto seenAt = [this](glm::vec2 at, float depth) { return camera->ToWorld(at, depth); };
    const engine::ui::Bounds room = place->CanvasBounds();
    const float middle = (room.min.x + room.max.x) / 2;
    const glm::vec2 feet = engine::ui::ToPicture({middle, room.min.y});
    const glm::vec2 hat = engine::ui::ToPicture({middle, room.max.y});
    // Feet and hat are the middle of the element's lower and upper edge, both taken at the
    // figure's depth. If they are 5.8 units apart there, the scale is 5.8 / 2.9 = 2.
    const glm::vec3 ground = seenAt(feet, FigureDepth);
    figure->Owner().SetWorldPosition(ground);
    figure->Owner().SetScale(glm::distance(ground, seenAt(hat, FigureDepth)) / TallestHat);

    // He stands at the lower edge of the picture, whose sky reaches out of the screen.
    const float width = glm::distance(seenAt({0, 0}, BackdropDepth), seenAt({1, 0}, BackdropDepth));
    // The height of the view at the backdrop's depth, needed to turn the picture's size into a
    // share of the screen.
    const float height = glm::distance(seenAt({0, 0}, BackdropDepth), seenAt({0, 1}, BackdropDepth));
    backdrop->size = {width, width / PictureShape};
    // Puts the feet 7% above the picture's lower edge, which is 43% of its height below its
    // centre. With feet at 0.2 and a picture as tall as the view, the centre is at 0.63.
    const float centre = feet.y + (0.5f - StandsAt) * backdrop->size.y / height;
    backdrop->Owner().SetWorldPosition(seenAt({0.5f, centre}, BackdropDepth));

    constexpr double degreesPerSecond = 8;
    const double angle = engine::World::Current().Time().Time() * degreesPerSecond;
    // One turn takes 45 seconds. The angle is cut to below 360 while still a double, so it stays
    // exact after a long time of play.
    rays->Owner().SetAngles({0, 0, static_cast<float>(std::fmod(angle, 360))});
    for (const auto& light : {rays, glow}) {
        light->Owner().SetWorldPosition(seenAt((feet + hat) / 2.0f, LightDepth));
    }
}

} // namespace ui
