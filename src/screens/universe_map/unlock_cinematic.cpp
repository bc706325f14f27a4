#include "screens/universe_map/unlock_cinematic.h"

#include "boosts/gifts/gift_manager.h"
#include "core/by_type.h"
#include "economy/balance/balance_database.h"
#include "economy/balance/hangar_name.h"
#include "engine/animation/easing.h"
#include "engine/render/animator.h"
#include "engine/render/model_renderer.h"
#include "engine/render/particles.h"
#include "engine/render/sprite.h"
#include "engine/scene/object.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/camera/camera_drag.h"
#include "screens/universe_map/galaxy/galaxy.h"
#include "screens/universe_map/universe_map.h"
#include "screens/universe_map/universe_ui.h"
#include "ui/audio/audio_manager.h"
#include "ui/hud/persistent_ui.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include <cmath>

namespace ui {

using core::HangarId;
using engine::Object;
using engine::Routine;
namespace ease = engine::ease;

namespace {

constexpr double FlightTime = 2;  // as long as the chime
constexpr double BeforeFlash = 1; // the world gathers its strength
constexpr double AfterUnlock = 1.2;

/// Puts the picture's middle there, from a share of the usual distance.
Routine Fly(Object& camera, glm::vec2 to, float distance, double seconds, engine::Easing easing)
{
    const glm::vec3 from = camera.Position();
    co_await engine::During{seconds, [&camera, from, to = glm::vec3(to, distance), easing](float share) {
                                camera.SetPosition(glm::mix(from, to, easing(share)));
                            }};
}

/// Stars burst out of the new world, and light turns behind it.
Routine Shine(const Planet& planet, UniverseUI& screen)
{
    co_await engine::Seconds{BeforeFlash};
    screen.ShowConfetti();
    Object& light = Object::Create("Light", planet.Owner().Parent());
    light.SetPosition(planet.Owner().Position() + glm::vec3(0, 0, 1.5f));
    auto& rays =
        light.Add<engine::Sprite>("pictures/particles/rays.png", glm::vec2(1), engine::Colour::Hex(0xFFD98A));
    rays.additive = true;
    rays.facesCamera = false;
    Object& burst = Object::Create("Burst", &light);
    burst.SetPosition({0, 0, -2.8f});
    burst.Add<engine::ParticleEmitter>("new_world");
    co_await engine::During{4, [&](float share) {
                                light.SetAngles({0, 0, -50 * share});
                                rays.size = glm::vec2(9 * ease::OutBack(std::min(1.0f, share * 5)));
                                rays.tint.a = 0.4f * std::min(1.0f, 3 * (1 - share));
                            }};
    light.Destroy();
}

} // namespace

Routine LeadTheWay(Object& galaxy, glm::vec2 from, glm::vec2 to)
{
    Object& rocket = Object::Create("Rocket", &galaxy);
    rocket.Add<engine::ModelRenderer>("tiny_rocket");
    rocket.Add<engine::Animator>().Play("Fly");
    Object& trail = Object::Create("Trail", &rocket);
    trail.Add<engine::ParticleEmitter>("star_trail");
    const glm::vec2 way = to - from;
    rocket.SetAngles({0, 0, glm::degrees(std::atan2(-way.x, way.y))});
    co_await engine::During{FlightTime, [&](float share) {
                                const float swing = 0.35f * std::sin(share * 9.4f) * (1 - share);
                                const glm::vec2 aside = glm::normalize(glm::vec2(-way.y, way.x)) * swing;
                                rocket.SetPosition({from + way * ease::InOutSine(share) + aside, -1.3f});
                                rocket.SetScale(0.55f * std::min(1.0f, 6 * (1 - share)) + 0.01f);
                            }};
    rocket.Destroy();
}

Routine UnlockCinematic(UniverseMap& map, HangarId hangar)
{
    Galaxy& galaxy = map.Galaxy();
    Planet* planet = galaxy.GetPlanet(hangar);
    if (!planet) {
        co_return;
    }
    const economy::HangarBalance* before = progression::Places().GetPreviousHangar(hangar);
    const economy::HangarBalance* after = progression::Places().GetNextHangar(hangar);
    UniverseUI& screen = map.Screen();
    Object& camera = map.Drag().Owner();
    const float far = camera.Position().z;
    const float near = far * 0.55f;
    const glm::vec2 there(planet->Owner().Position());

    const engine::Lock alone = core::Get<boosts::GiftManager>().locks.Hold();
    const engine::Lock news = PersistentUI::Current()->HoldNews();
    map.OnCinematicStart();
    map.Drag().SetEnabled(false);
    AudioManager& audio = core::Get<AudioManager>();
    audio.Effects().StopLooped();
    PlaySound(Sound::AssemblyPayload);
    audio.Music().FadeVolumeOut(0.2f, 0, true);
    const glm::vec2 start =
        before ? glm::vec2(galaxy.GetPlanet(before->hangarId)->Owner().Position()) : there;
    map.Start([&]() { return Fly(camera, start, near, 1, ease::InOutSine); });
    co_await screen.SetCinematicMode(true);

    if (before) {
        PlaySound(Sound::MapChime);
        if (StarPath* path = galaxy.GetStarPath(hangar)) {
            map.Start([path] { return path->Unlock(); });
        }
        map.Start([&galaxy, start, there] { return LeadTheWay(galaxy.Owner(), start, there); });
        co_await Fly(camera, there, near, FlightTime, ease::InOutSine);
    }

    PlaySound(Sound::UnlockNewBase);
    screen.ShowTitle(foundation::FormatText(foundation::Translate("Main/map_place_opened"),
                                            economy::ToLocalizedName(hangar)),
                     BeforeFlash, 2.3);
    map.Start([planet, &screen] { return Shine(*planet, screen); });
    map.Start([&camera, there, far] { return Fly(camera, there, far * 0.68f, 3.6, ease::InOutSine); });
    co_await planet->Unlock();
    co_await engine::Seconds{AfterUnlock};

    if (before && after) {
        Planet& next = *galaxy.GetPlanet(after->hangarId);
        next.EvaluateState();
        const glm::vec2 ahead(next.Owner().Position());
        co_await Fly(camera, ahead * glm::vec2(0.75f, 1), far * 0.62f, 1.1, ease::InOutSine);
        PlaySound(Sound::OpenGalaxy);
        if (Nebula* nebula = galaxy.GetNebula(after->hangarId)) {
            screen.ShowTitle(economy::ToLocalizedName(after->hangarId), 1.2, 1.2);
            map.Start([&camera, ahead, far] {
                return Fly(camera, ahead * glm::vec2(0.75f, 1), far * 0.55f, 2.8, ease::OutSine);
            });
            co_await nebula->Dissolve();
        }
    }
    map.Drag().SetBounds(galaxy.Areas());
    const glm::vec2 home = map.Drag().Bounds().safe.Clamp({0, there.y});
    map.Start([&camera, home, far] { return Fly(camera, home, far, 1, ease::InOutSine); });
    audio.Music().FadeVolumeIn(0.05f, true);
    co_await screen.SetCinematicMode(false);
    map.Drag().SetEnabled(true);
    map.OnCinematicEnd();
}

} // namespace ui
