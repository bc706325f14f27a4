#include "production/launch/launch_controller.h"

#include "engine/animation/easing.h"
#include "engine/base/calm.h"
#include "engine/render/animator.h"
#include "engine/render/camera.h"
#include "engine/render/model_renderer.h"
#include "engine/render/particles.h"
#include "engine/scene/world.h"
#include "foundation/number/mathp.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/crews/chain.h"
#include "production/rocket/rocket.h"
#include "production/rocket/rocket_manager.h"
#include "production/rocket/rocket_transport.h"

#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace production {

using engine::Object;
using foundation::Mathfx::Hermite;

namespace {

constexpr glm::vec3 Pad{RocketTransport::PadX, -FloorHeight, 0};
constexpr float PadHeight = 0.4f;
constexpr float BehindTower = 5;
constexpr float SecondsToPad = 4;
constexpr float SecondsToCentre = 1;
constexpr float ShareBeforePad = 1 / 1.2f; // the rocket looks smaller until it stands there
constexpr float CrowdShare = 0.29f;        // of the way from the rocket to the camera
constexpr float FogRetreat = 200;
// What was left behind stays out of the picture when the camera looks down.
constexpr float FarthestInSpace = 300;

// The engines fight with the weight for a moment, then win.
constexpr float IgnitionSeconds = 1.2f;
constexpr float Acceleration = 7;
constexpr float HighestSpeed = 45;
constexpr double SecondsToTrail = 2.2; // until there is room for it below the rocket
constexpr float SpaceAltitude = 160;
constexpr float HighestAltitude = 420;

// From the lower to the upper edge of the picture, as the sky of each place.
constexpr std::array<std::uint32_t, 5> Nebula{0x3E2390, 0x2E1C74, 0x20165A, 0x140F3C, 0x0B0820};

constexpr double ReactionSeconds = 1.1;
constexpr float Leap = 2;
constexpr float Stagger = 0.8f;

constexpr float ShakeSeconds = 7;
constexpr float ShakeDegrees = 0.9f;

constexpr float SideFire = 0.4f; // of the main engine's, from each beside it
// By how much more the tallest rocket burns, smokes and shakes.
constexpr float FireGrowth = 0.4f;
constexpr float SmokeGrowth = 0.6f;
constexpr float ShakeGrowth = 0.5f;

float Rise(float seconds, float acceleration, float highestSpeed)
{
    const float speedingUp = highestSpeed / acceleration;
    const float pushed = std::clamp(seconds, 0.0f, speedingUp);
    return acceleration * pushed * pushed / 2 + std::max(0.0f, seconds - speedingUp) * highestSpeed;
}

} // namespace

void LaunchController::Setup(HangarCameraManager& camera)
{
    manager = camera;
}

void LaunchController::EnableFollow(RocketManager& rocketManager, RocketTransport& platform,
                                    engine::Environment& around)
{
    Reset();
    rocket = rocketManager;
    transport = platform;
    environment = around;
    fog = around.fog;
    sky = around.sky;
    farthest = manager->Camera().farthest;
    view = LaunchView(rocket->Rocket().Height());
    rocket->StopFuelParticles();
    manager->Drag().StopAnimating();
    manager->Drag().SetEnabled(false);
    OnStage(true);
    show = Start(Perform());
}

engine::Routine LaunchController::Perform()
{
    const float fieldOfView = manager->Camera().fieldOfView;
    const glm::vec3 start = manager->Camera().Owner().Position();
    const glm::vec3 before = Pad + view.Eye(0, ShareBeforePad);
    const glm::vec3 end = Pad + view.Eye(0);

    Object& crowd = AddProp("Spectators", Pad + glm::vec3(0, 0, end.z * CrowdShare));
    crowd.Add<engine::ModelRenderer>("spectators");
    crowd.Add<engine::Animator>().Play("Cheer");
    co_await engine::During{
        SecondsToPad, [&](float share) {
            transport->SetX(Hermite(RocketTransport::TowerX, RocketTransport::PadX, share));
            const float girth = Hermite(1.0f, view.Grown(0.8f), share);
            rocket->Owner().SetScale({girth, 1, girth});
            manager->Camera().Owner().SetPosition(Hermite(start, before, share));
            manager->Camera().Owner().SetAngles({-Hermite(0.0f, view.Pitch(0), share), 0, 0});
            manager->Camera().fieldOfView = Hermite(fieldOfView, view.FieldOfView(), share);
            environment->fog.start = fog.start + Hermite(0.0f, FogRetreat, share);
            environment->fog.end = fog.end + Hermite(0.0f, FogRetreat, share);
        }};
    environment->fog.enabled = false;
    OnPlatformReached();

    co_await engine::During{SecondsToCentre, [&](float share) {
                                manager->Camera().Owner().SetPosition(Hermite(before, end, share));
                            }};
    Ignite();
    OnReadyToLaunch();

    co_await engine::Seconds{SecondsToTrail};
    if (!rocket) {
        co_return;
    }
    Object& trail = Object::Create("Trail", &rocket->Owner());
    trail.SetPosition({0, -3, 0});
    auto& steam = trail.Add<engine::ParticleEmitter>("rocket_trail");
    steam.Enlarge(view.Grown(FireGrowth));
    steam.ground = Pad.y + PadHeight;
    props.emplace_back(trail);
}

void LaunchController::Ignite()
{
    liftOff = engine::Now();
    rocketStart = rocket->Owner().Position();
    const engine::ModelRenderer& foot = rocket->Rocket().Foot();
    // What stands in a cloud would cut it: one spreads flat behind the service tower, one rolls to the crowd.
    const auto smoke = [this](float z, float turn, const glm::vec3& size) {
        Object& blast = AddProp("GroundBlast", {Pad.x, Pad.y + PadHeight, z});
        blast.SetAngles({0, turn, 0});
        auto& cloud = blast.Add<engine::ParticleEmitter>("ground_blast");
        cloud.ground = Pad.y + PadHeight;
        cloud.Enlarge(size.y * view.Grown(SmokeGrowth));
        blast.SetScale(size * view.Grown(SmokeGrowth));
    };
    smoke(BehindTower, 0, {1.6f, 1, 0.05f});
    smoke(foot.WorldBounds().low.z, 180, glm::vec3(0.45f));
    const auto light = [this](Object& engine, const glm::vec3& at, float size) {
        Object& flame = Object::Create("Flame", &engine);
        flame.SetPosition(at);
        auto& fire = flame.Add<engine::ParticleEmitter>("rocket_flame");
        fire.effect.rate *= size; // a small one is as dense with fewer
        fire.Enlarge(size * view.Grown(FireGrowth));
        props.emplace_back(flame);
    };
    light(rocket->Owner(), {}, 1);
    for (const engine::Model::Node& node : foot.GetModel().nodes) {
        if (node.name.starts_with("Engine")) {
            light(foot.Owner(), node.rest.position, SideFire);
        }
    }
    passing = AddProp("PassingBy", {}).Add<PassingBy>();
    passing->Setup(manager->Camera(), view, rocket->Rocket().Height());
}

Object& LaunchController::AddProp(const char* name, const glm::vec3& at)
{
    Object& prop = Object::Create(name, &Owner());
    prop.SetPosition(at);
    props.emplace_back(prop);
    return prop;
}

float LaunchController::Altitude() const
{
    const auto flying = static_cast<float>(engine::Now() - liftOff) - IgnitionSeconds;
    return std::min(HighestAltitude, Rise(flying, Acceleration, HighestSpeed));
}

void LaunchController::React(bool well)
{
    if (liftOff < 0 || departure >= 0 || !rocket) {
        return;
    }
    reaction = engine::Now();
    reactsWell = well;
    if (well) {
        Object& boost = Object::Create("Boost", &rocket->Owner());
        boost.Add<engine::ParticleEmitter>("rocket_boost").Enlarge(view.Grown(FireGrowth));
        props.emplace_back(boost);
    }
}

// How far the rocket is from where it would fly undisturbed.
glm::vec3 LaunchController::Reaction() const
{
    const auto share = static_cast<float>((engine::Now() - reaction) / ReactionSeconds);
    if (reaction < 0 || share >= 1) {
        return {};
    }
    const float rest = (1 - share) * (1 - share);
    return reactsWell ? glm::vec3(0, Leap * std::sin(std::numbers::pi_v<float> * std::sqrt(share)), 0)
                      : glm::vec3(Stagger * rest * std::sin(share * 22), 0, 0);
}

float LaunchController::BoostTremble() const
{
    const auto share = static_cast<float>((engine::Now() - reaction) / ReactionSeconds);
    return reaction < 0 || !reactsWell || share >= 1 ? 0 : 0.9f * (1 - share);
}

void LaunchController::OnPresent()
{
    if (liftOff < 0 || !rocket) {
        return;
    }
    const auto flying = static_cast<float>(engine::Now() - liftOff);
    const float altitude = Altitude();
    const bool trembles = departure < 0 && !engine::PrefersCalm();
    const float trembling = trembles ? std::max({0.15f, 1 - flying / ShakeSeconds, BoostTremble()}) : 0;
    const float sway = std::sin(flying * 47) * trembling;

    // The camera lets the rocket get a little ahead at first.
    const float lag = 0.03f * rocket->Rocket().Height() * Hermite(0.0f, 1.0f, altitude / 30);
    Object& eye = manager->Camera().Owner();
    const float pitch = view.Pitch(flying);
    eye.SetPosition(Pad + view.Eye(flying) + glm::vec3(0, std::max(0.0f, altitude - lag), 0));
    eye.SetAngles({-pitch, 0, 0}); // shaken only once the sky has its place: that doesn't tremble
    if (view.LeavesFoot(flying)) {
        manager->Camera().farthest = FarthestInSpace;
    }
    passing->Show(flying, altitude > SpaceAltitude / 2);
    const float shake = ShakeDegrees * trembling * view.Grown(ShakeGrowth);
    eye.SetAngles({shake * std::sin(flying * 31) - pitch, shake * std::sin(flying * 37), 0});

    const glm::vec3 course = rocketStart + glm::vec3(0.05f * sway, altitude, 0);
    rocket->Owner().SetPosition(course + glm::vec3(0, Ahead(course.y), 0) + Reaction());

    Darken(altitude / SpaceAltitude);
}

// How far it has shot away from its course: in the end out of the picture, flame and all.
float LaunchController::Ahead(float courseHeight) const
{
    if (departure < 0) {
        return 0;
    }
    constexpr float flame = 12;
    constexpr float steepest = 80; // beyond, it gets too small to be seen
    const glm::vec3 eye = manager->Camera().Owner().Position();
    const auto flying = static_cast<float>(engine::Now() - liftOff);
    const float slope = std::min(steepest, view.Pitch(flying) + view.FieldOfView() / 2);
    const float upperEdge = eye.y - eye.z * std::tan(glm::radians(slope));
    const auto share = static_cast<float>((engine::Now() - departure) / departureSeconds);
    return std::max(0.0f, upperEdge - courseHeight + flame) * engine::ease::InCubic(share);
}

// From the place's own sky into a nebula.
void LaunchController::Darken(float share)
{
    const float dark = Hermite(0.0f, 1.0f, share);
    for (std::size_t i = 0; i < sky.steps.size(); ++i) {
        const engine::Colour& from = sky.steps[i].colour;
        const engine::Colour space = engine::Colour::Hex(Nebula[std::min(i, Nebula.size() - 1)]);
        environment->sky.steps[i].colour = {glm::mix(from.r, space.r, dark), glm::mix(from.g, space.g, dark),
                                            glm::mix(from.b, space.b, dark), 1};
    }
    environment->sky.stars = std::max(sky.stars, static_cast<int>(260 * dark));
}

void LaunchController::EndMinigame(double seconds)
{
    if (liftOff >= 0 && departure < 0) {
        departure = engine::Now();
        departureSeconds = seconds;
    }
}

void LaunchController::Reset()
{
    if (!IsUnderWay()) {
        return;
    }
    show.Stop();
    liftOff = departure = reaction = -1;
    for (const engine::Ref<Object>& prop : std::exchange(props, {})) {
        if (prop) {
            prop->Destroy();
        }
    }
    manager->Camera().farthest = farthest;
    if (environment) {
        environment->fog = fog;
        environment->sky = sky;
    }
    OnStage(false);
}

} // namespace production
