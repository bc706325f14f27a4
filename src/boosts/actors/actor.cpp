#include "boosts/actors/actor.h"

#include "core/by_type.h"
#include "engine/render/camera.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "engine/ui/collider.h"
#include "production/camera/hangar_camera_manager.h"

#include <glm/common.hpp>

#include <algorithm>
#include <utility>

namespace boosts {

void Actor::Leave(bool wasMet)
{
    if (std::exchange(leaving, true)) {
        return;
    }
    interactable = false;
    Report(wasMet);
    if (!TakesLeave(wasMet) || !IsRunning()) {
        Owner().Destroy();
        return;
    }
    for (engine::input::Collider* collider : Owner().FindAll<engine::input::Collider>()) {
        collider->SetEnabled(false);
    }
    Live([](Actor& self) -> engine::Routine {
        co_await self.GoAway();
        self.Owner().Destroy();
    }(*this));
}

void Actor::Live(engine::Routine how)
{
    life.Stop();
    life = Start(std::move(how));
}

engine::Routine Actor::MoveTo(glm::vec3 to, double seconds, engine::Easing easing, float brakeSeconds)
{
    const glm::vec3 from = Owner().Position();
    double moved = 0;
    while (moved < seconds) {
        co_await engine::NextFrame;
        const double frame = engine::World::Current().Time().Delta();
        const float change = brakeSeconds > 0 ? static_cast<float>(frame) / brakeSeconds : 1;
        pace = std::clamp(pace + (interaction.IsHeld() ? -change : change), 0.0f, 1.0f);
        moved += frame * pace;
        const auto share = static_cast<float>(std::min(1.0, moved / seconds));
        Owner().SetPosition(glm::mix(from, to, easing(share)));
    }
    Owner().SetPosition(to);
}

glm::vec3 Actor::OutOfPicture(glm::vec3 place, bool left) const
{
    const engine::Camera& camera = core::Get<production::HangarCameraManager>().Camera();
    const float depth = camera.ToPicture(place).depth;
    float half = 0;
    for (const engine::ModelRenderer* body : Owner().FindAll<engine::ModelRenderer>()) {
        const engine::Box bounds = body->WorldBounds();
        half = std::max(half, bounds.Size().x / 2);
    }
    const float edge = camera.ToWorld({left ? 0 : 1, 0.5f}, depth).x;
    place.x = left ? edge - half : edge + half;
    return place;
}

} // namespace boosts
