#include "production/launch/passing_by.h"

#include "economy/game_context.h"
#include "engine/render/animator.h"
#include "engine/render/camera.h"
#include "engine/render/model_renderer.h"
#include "engine/render/particles.h"
#include "engine/scene/object.h"

#include <fmt/format.h>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <array>
#include <cmath>

namespace production {

using engine::Object;

namespace {

// As seen from so far away: beside the rocket, and close to the eye.
struct Streaks {
    const char* effect;
    float share; // of the way to the rocket
};
constexpr std::array Layers{Streaks{"launch_streaks", 1}, Streaks{"launch_streaks_near", .5f}};
constexpr glm::vec2 AbovePicture{0.5f, 1.37f};
constexpr float UsualHeight = 16.5f; // of the rocket that the effects are made for

// Beside the rocket, behind it.
struct Passing {
    float start; // seconds after lift-off
    float side;  // from the rocket, in half widths of the picture
    float radius;
};
constexpr std::array Planets{Passing{7, -0.62f, 4.5f}, Passing{15, 0.66f, 5}, Passing{23, -0.7f, 6}};
// Each flight meets the next one of them; first those that a newcomer's phone has by then.
constexpr std::array Worlds{"P5H0", "P0H1", "P3H0", "P0H2", "P5H0", "P0H0", "P3H0", "P4H0", "P2H1",
                            "P1H0", "P7H0", "P2H0", "P9H0", "P1H1", "P6H0", "P8H0", "P10H0"};
constexpr float PassingSeconds = 15;
constexpr float BehindRocket = 25;

} // namespace

void PassingBy::Setup(engine::Camera& itsCamera, const LaunchView& itsView, float rocketHeight)
{
    camera = itsCamera;
    view = itsView;
    AddStreaks(rocketHeight);
    AddPlanets();
}

void PassingBy::AddStreaks(float rocketHeight)
{
    for (const Streaks& layer : Layers) {
        auto& emitter = Object::Create("Streaks", &Owner()).Add<engine::ParticleEmitter>(layer.effect, false);
        emitter.Enlarge(rocketHeight * layer.share / UsualHeight);
        emitter.effect.box.x *= std::min(1.0f, engine::Camera::Aspect());
        streaks.emplace_back(emitter);
    }
}

void PassingBy::AddPlanets()
{
    auto next = static_cast<std::size_t>(economy::Context().totalRocketsLaunched());
    for (const Passing& planet : Planets) {
        Object& world = Object::Create("Planet", &Owner());
        world.SetScale(glm::vec3(planet.radius));
        world.Add<engine::ModelRenderer>(fmt::format("planet_{}", Worlds[next++ % Worlds.size()]));
        world.Add<engine::Animator>().Play("Unlocked");
        world.SetActive(false);
        planets.emplace_back(world);
    }
}

void PassingBy::Show(float flying, bool isInSpace) const
{
    ShowStreaks(isInSpace);
    ShowPlanets(flying);
}

void PassingBy::ShowStreaks(bool isInSpace) const
{
    for (std::size_t i = 0; i < streaks.size(); ++i) {
        Object& layer = streaks[i]->Owner();
        layer.SetPosition(camera->ToWorld(AbovePicture, view.Distance() * Layers[i].share));
        layer.SetRotation(camera->Owner().Rotation());
        if (isInSpace && !streaks[i]->IsEmitting()) {
            streaks[i]->Play();
        }
    }
}

void PassingBy::ShowPlanets(float flying) const
{
    const float away = view.Distance() + BehindRocket;
    const float halfHeight = away * std::tan(glm::radians(camera->fieldOfView / 2));
    for (std::size_t i = 0; i < planets.size(); ++i) {
        const Passing& planet = Planets[i];
        const float share = (flying - planet.start) / PassingSeconds;
        planets[i]->SetActive(share > 0 && share < 1);
        const float way = 1 + 2 * planet.radius / halfHeight; // its halo is twice as large
        const glm::vec2 fromMiddle{planet.side * std::min(1.0f, 1 / engine::Camera::Aspect()),
                                   way * (1 - 2 * share)};
        planets[i]->SetRotation(camera->Owner().Rotation());
        planets[i]->SetPosition(camera->ToWorld(fromMiddle * 0.5f + 0.5f, away));
    }
}

} // namespace production
