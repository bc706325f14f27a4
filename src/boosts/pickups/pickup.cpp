#include "boosts/pickups/pickup.h"

#include "engine/animation/easing.h"
#include "engine/render/model_renderer.h"
#include "engine/render/sprite.h"
#include "engine/scene/object.h"
#include "engine/ui/collider.h"
#include "foundation/random/random_provider.h"

#include <glm/common.hpp>

#include <array>
#include <cmath>

namespace boosts {

namespace {

constexpr std::array Models{"crate", "canister", "coin_drop"}; // by Kind
constexpr double HopSeconds = 0.65;
constexpr float HopHeight = 1.3f;
constexpr double ShrinkSeconds = 0.2;
// Beside the worker and before him, where a finger finds it.
constexpr float Aside = 0.6f;
constexpr float Front = -1.25f;

// Two hops, the second one lower.
float Hop(float share)
{
    constexpr float first = 0.64f;
    const bool isFirst = share < first;
    const float t = isFirst ? share / first : (share - first) / (1 - first);
    return (isFirst ? 1.0f : 0.3f) * 4 * t * (1 - t);
}

} // namespace

void Pickup::OnCreate()
{
    auto& touchable = Owner().Add<engine::input::Collider>();
    touchable.centre = {0, 0.5f, 0};
    touchable.size = {1.5f, 1.5f, 1};
    model = engine::Object::Create("Model", &Owner()).Add<engine::ModelRenderer>();
    model->shadow = 0.9f;
    engine::Object& light = engine::Object::Create("Glow", &Owner());
    light.SetPosition({0, 0.5f, 0.4f});
    glow = light.Add<engine::Sprite>("pictures/particles/glow.png", glm::vec2(2.8f),
                                     engine::Colour::Hex(0xFFC93C));
}

void Pickup::Drop(Kind what, const glm::vec3& from, const foundation::Number& itsLoad,
                  const PickupRules& itsRules)
{
    kind = what;
    load = itsLoad;
    rules = itsRules;
    scale = kind == Kind::Cash ? 1 : rules.scale;
    isTaken = false;
    Owner().SetActive(true);
    model->SetModel(Models[static_cast<std::size_t>(kind)]);
    const float aside = foundation::RandomProvider::Instance().Range(-Aside, Aside);
    life.Stop();
    life = Start(Wait(from, {from.x + aside, from.y, Front}));
}

engine::Routine Pickup::Wait(glm::vec3 from, glm::vec3 to)
{
    glow->visible = false;
    co_await engine::During{
        HopSeconds, [=, this](float share) {
            const float height = Hop(share);
            Owner().SetPosition(glm::mix(from, to, share) + glm::vec3(0, HopHeight * height, 0));
            model->Owner().SetAngles({0, 200 * (1 - share), 0});
            Pose(std::min(1.0f, 0.3f + share * 3), 0.25f * (1 - std::min(1.0f, height * 5)));
        }};
    Pose(1);
    glow->visible = true;
    // A little hop now and then, so that it isn't overlooked.
    constexpr double rest = 1.5;
    constexpr double jump = 0.35;
    for (double left = rules.seconds; left > 0; left -= rest + jump) {
        co_await engine::Seconds{std::min(left, rest)};
        if (left > rest + jump) {
            co_await engine::During{jump, [=, this](float share) {
                                        Owner().SetPosition(to + glm::vec3(0, 1.2f * share * (1 - share), 0));
                                    }};
        }
    }
    co_await Vanish(ShrinkSeconds);
}

void Pickup::Take()
{
    if (!isTaken) {
        isTaken = true;
        life.Stop();
        life = Start(Vanish(ShrinkSeconds / 2));
        OnTaken(*this);
    }
}

engine::Routine Pickup::Vanish(double seconds)
{
    isTaken = true;
    glow->visible = false;
    co_await engine::During{seconds, [this](float share) { Pose(1 - share); }};
    Owner().SetActive(false);
}

void Pickup::Pose(float grown, float squashed)
{
    const float size = std::max(0.01f, grown * scale);
    Owner().SetScale({size * (1 + squashed / 2), size * (1 - squashed), size * (1 + squashed / 2)});
}

} // namespace boosts
