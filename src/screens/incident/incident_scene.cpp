#include "screens/incident/incident_scene.h"

#include "engine/base/calm.h"
#include "engine/render/animator.h"
#include "engine/render/camera.h"
#include "engine/render/model_renderer.h"
#include "engine/render/particles.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/collider.h"
#include "foundation/data/enum.h"
#include "foundation/random/random_provider.h"
#include "production/crews/base_work_area.h"
#include "production/crews/chain.h"
#include "production/mission/mission.h"
#include "production/view/hangar_scenery.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <utility>

namespace ui {

using engine::Colour;
using engine::Object;

namespace {

struct Cloud {
    const char* effect;
    glm::vec3 place;
    glm::vec3 box;
    float rate; ///< particles a second
};

Colour Mix(const Colour& a, const Colour& b, float share)
{
    const glm::vec4 mixed = glm::mix(a.Rgba(), b.Rgba(), share);
    return {mixed.r, mixed.g, mixed.b, 1};
}

float Wave(double time, double perSecond)
{
    return static_cast<float>(0.5 + 0.5 * std::sin(2 * std::numbers::pi * perSecond * time));
}

Colour Firelight(double time)
{
    const float flicker = 0.9f + 0.16f * Wave(time, 2.3) + 0.1f * Wave(time, 5.1);
    return {1.2f * flicker, 0.72f * flicker, 0.5f * flicker};
}

Colour DiscoLight(double time)
{
    constexpr std::array beats{Colour{1.25f, 0.6f, 1.1f}, Colour{0.55f, 1.05f, 1.3f},
                               Colour{1.25f, 1.05f, 0.5f}, Colour{0.6f, 1.2f, 0.75f}};
    const double beat = time * 2;
    const auto now = static_cast<std::size_t>(beat);
    const float share = std::min(1.0f, static_cast<float>(beat - std::floor(beat)) * 3);
    return Mix(beats[now % beats.size()], beats[(now + 1) % beats.size()], share);
}

// Nearly dark, with flashes.
Colour FailingLight(double time)
{
    const auto moment = static_cast<std::uint32_t>(time * 11);
    const bool flashes = !engine::PrefersCalm() && (moment * 2654435761u >> 28) < 4;
    return flashes ? Colour{1.15f, 1.25f, 1.5f} : Colour{0.42f, 0.5f, 0.82f};
}

Colour AlarmLight(double time)
{
    return Mix({0.9f, 0.75f, 0.85f}, {3.0f, 0.4f, 0.45f}, Wave(time, 1));
}

Colour DreamLight(double time)
{
    return Mix({0.72f, 0.66f, 1.15f}, {0.62f, 0.86f, 1.2f}, Wave(time, 0.2));
}

struct Look {
    const char* model;
    Colour (*light)(double time);
    std::vector<Cloud> clouds;
    const char* help;            ///< bursts where the player taps
    const char* parts = nullptr; ///< of the model, that go out one after the other
    int partCount = 0;
    float sinks = 0; ///< units, while it calms down
};

const Look& LookOf(boosts::IncidentKind kind)
{
    static const std::array looks{
        // by IncidentKind
        Look{.model = "incident_fire",
             .light = Firelight,
             .clouds = {{"fire", {-0.5f, 0.3f, 0.2f}, {5.4f, 0.2f, 2.2f}, 60},
                        {"smoke", {-0.5f, 2.7f, 0.4f}, {5.4f, 0.3f, 1.2f}, 9}},
             .help = "steam",
             .parts = "Flame",
             .partCount = 5},
        Look{.model = "incident_party",
             .light = DiscoLight,
             .clouds = {{"sparkle", {-0.6f, 2.0f, -0.6f}, {6.2f, 2.6f, 0.8f}, 22}},
             .help = "work_complete"},
        Look{.model = "incident_surge",
             .light = FailingLight,
             .clouds = {{"work_sparks", {-0.8f, 1.9f, -0.4f}, {4.0f, 1.2f, 0.4f}, 46}},
             .help = "work_sparks",
             .parts = "Arc",
             .partCount = 3},
        Look{.model = "incident_elevator",
             .light = AlarmLight,
             .clouds = {{"smoke", {0, 1.4f, 0.6f}, {1.2f, 0.3f, 0.6f}, 9},
                        {"work_sparks", {0, 1.2f, 0}, {1.4f, 0.5f, 0.4f}, 40}},
             .help = "work_sparks"},
        Look{.model = "incident_gravity",
             .light = DreamLight,
             .clouds = {{"sparkle", {-0.6f, 1.9f, -0.5f}, {6.2f, 3.0f, 1}, 14}},
             .help = "work_complete",
             .sinks = 0.9f},
    };
    static_assert(looks.size() == foundation::EnumCount<boosts::IncidentKind>);
    return looks[static_cast<std::size_t>(kind)];
}

engine::ParticleEmitter& AddCloud(Object& scene, const Cloud& cloud)
{
    Object& object = Object::Create(cloud.effect, &scene);
    object.SetPosition(cloud.place);
    auto& emitter = object.Add<engine::ParticleEmitter>(cloud.effect, false);
    emitter.effect.box = cloud.box;
    emitter.effect.rate = cloud.rate;
    emitter.effect.maxCount = static_cast<int>(cloud.rate * emitter.effect.lifetime.high) + 1;
    emitter.Play();
    return emitter;
}

} // namespace

IncidentScene& IncidentScene::Make(production::BaseWorkArea& area,
                                   std::shared_ptr<const boosts::Incident> incident)
{
    Object& scene = Object::Create("Incident", &area.Mission().Owner());
    auto& made = scene.Add<IncidentScene>();
    made.Setup(area, std::move(incident));
    return made;
}

void IncidentScene::Setup(production::BaseWorkArea& blocked, std::shared_ptr<const boosts::Incident> what)
{
    area = blocked;
    incident = std::move(what);
    crew.emplace(blocked, incident->Kind());

    glm::vec3 place = blocked.Owner().Position();
    // Whatever stands before the back wall is touched first.
    auto& collider = Owner().Add<engine::input::Collider>();
    collider.centre = {-0.6f, 1.9f, 1.4f};
    collider.size = {6.9f, 3.7f, 0.1f};
    if (blocked.Workstation() == core::Workstation::Elevator) {
        place.y = blocked.Mission().scenery->MachineHeight();
        const float shaft = place.y + production::FloorHeight;
        collider.centre = {0, 1 - shaft / 2, 1.4f};
        collider.size = {2.2f, shaft + 2, 0.1f};
    }
    Owner().SetPosition(place);

    const Look& look = LookOf(incident->Kind());
    Object& things = Object::Create("Things", &Owner());
    model = things.Add<engine::ModelRenderer>(look.model);
    if (!model->GetModel().clips.empty()) {
        things.Add<engine::Animator>().Play("Run");
    }
    for (const Cloud& cloud : look.clouds) {
        clouds.emplace_back(AddCloud(Owner(), cloud));
    }
    help = Object::Create("Help", &Owner()).Add<engine::ParticleEmitter>(look.help, false);
    help->effect.rate = 0;
    help->effect.burst = 10;
    help->effect.duration = 0.1f;
    help->effect.maxCount = 60;
    help->effect.size = {help->effect.size.low * 1.5f, help->effect.size.high * 1.5f};
}

void IncidentScene::OnTap(engine::input::Touch& touch)
{
    if (const engine::Camera* camera = engine::Camera::Main()) {
        constexpr float beforeThePeople = 1.5f;
        const float wall = camera->ToPicture(Owner().WorldPosition()).depth;
        finger = camera->ToWorld(engine::ui::ToPicture(touch.at), wall - beforeThePeople);
    }
    WorldClickable::OnTap(touch);
    finger.reset();
}

void IncidentScene::ShowHelp()
{
    if (finger) {
        help->Owner().SetWorldPosition(*finger);
    } else {
        foundation::RandomProvider& random = foundation::RandomProvider::Instance();
        const float reach = area->Workstation() == core::Workstation::Elevator ? 0.6f : 2.6f;
        help->Owner().SetPosition({random.Range(-reach, reach) - 0.5f, random.Range(0.4f, 1.8f), -1});
    }
    help->Play();
}

void IncidentScene::End()
{
    isOver = true;
    interactable = false;
    crew->Celebrate();
    model->Owner().SetActive(false);
    for (const auto& cloud : clouds) {
        cloud->Stop();
    }
}

void IncidentScene::OnPresent()
{
    const double now = engine::World::Current().Time().Time();
    const float calm = isOver ? 1 : incident->Progress();
    // The light follows the trouble softly, both ways.
    const float wanted = isOver ? 0 : 1 - 0.6f * calm;
    strength += (wanted - strength) * (1 - std::exp(-6 * static_cast<float>(now - std::exchange(seen, now))));
    area->Mission().scenery->SetLight(*area, Mix({}, LookOf(incident->Kind()).light(now), strength));
    if (!isOver) {
        Quieten(calm);
    }
}

void IncidentScene::Quieten(float calm)
{
    const Look& look = LookOf(incident->Kind());
    for (int part = 0; part < look.partCount; ++part) {
        const float goesOutAt = static_cast<float>(part + 1) / static_cast<float>(look.partCount);
        model->ShowNode(fmt::format("{}{}", look.parts, part + 1), calm < goesOutAt);
    }
    model->Owner().SetPosition({0, -look.sinks * calm, 0});
    for (std::size_t i = 0; i < clouds.size(); ++i) {
        clouds[i]->effect.rate = look.clouds[i].rate * (1 - 0.8f * calm);
    }
}

void IncidentScene::OnDisable()
{
    crew.reset();
    if (area && area->Mission().scenery) {
        area->Mission().scenery->SetLight(*area, {});
    }
}

} // namespace ui
