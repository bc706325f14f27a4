#include "screens/universe_map/galaxy/galaxy.h"

#include "core/game_info.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/balance/balance_database.h"
#include "engine/data/assets.h"
#include "engine/render/camera.h"
#include "engine/render/environment.h"
#include "engine/render/sprite.h"
#include "engine/render/texture.h"
#include "engine/ui/collider.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <array>
#include <cmath>

namespace ui {

using core::HangarId;
using engine::Colour;
using engine::Object;

namespace {

struct Spot {
    glm::vec2 at;
    float size;
};

constexpr const char* HazePicture = "pictures/galaxy/galaxy_haze.png";
constexpr const char* DustPicture = "pictures/galaxy/galaxy_dust.png";
constexpr const char* GlowPicture = "pictures/particles/glow.png";

// Left and right of the middle in turn. After the third world the path keeps to the left: there the season's
// has its place.
constexpr std::array Spots{
    Spot{{-1.7f, 0}, 1.05f},     Spot{{1.75f, 2.7f}, 0.9f},   Spot{{-1.75f, 5.2f}, 0.95f},
    Spot{{-1.5f, 9.1f}, 1},      Spot{{1.8f, 11.3f}, 0.85f},  Spot{{-1.7f, 13.9f}, 1},
    Spot{{1.75f, 16.4f}, 0.95f}, Spot{{-1.7f, 19.1f}, 1.05f}, Spot{{1.75f, 21.7f}, 0.95f},
    Spot{{-1.55f, 24.5f}, 1.1f}, Spot{{1.75f, 27.2f}, 1},     Spot{{-1.75f, 29.8f}, 0.9f},
    Spot{{1.7f, 32.4f}, 0.95f},  Spot{{-1.7f, 35.1f}, 1.1f},  Spot{{1.7f, 37.8f}, 1},
};
constexpr glm::vec2 SeasonSpot{1.8f, 7.3f};
constexpr float SpaceToNext = 2.7f;

// By region: what the light out there looks like.
constexpr std::array RegionColours{Colour::Hex(0x8A5CF0), Colour::Hex(0xF0785C), Colour::Hex(0x3FA7E8),
                                   Colour::Hex(0xE0589E), Colour::Hex(0x38C9B4), Colour::Hex(0x6C6CF5)};

// A table that grows further than the list goes on in the same way.
Spot SpotOf(std::size_t index)
{
    if (index < Spots.size()) {
        return Spots[index];
    }
    const float y = Spots.back().at.y + SpaceToNext * static_cast<float>(index - Spots.size() + 1);
    return {{index % 2 ? -1.7f : 1.7f, y}, 1};
}

Colour RegionColour(int region, float alpha)
{
    Colour colour = RegionColours[static_cast<std::size_t>(std::max(region, 0)) % RegionColours.size()];
    colour.a = alpha;
    return colour;
}

template <class T>
T* FindBy(const std::vector<engine::Ref<T>>& all, HangarId hangar)
{
    const auto found = std::ranges::find_if(all, [&](const auto& one) { return one->hangar == hangar; });
    return found != all.end() ? found->Get() : nullptr;
}

} // namespace

std::vector<std::function<void()>> Galaxy::FirstReads()
{
    std::vector<std::function<void()>> reads;
    for (const char* picture : {HazePicture, DustPicture, GlowPicture, "pictures/galaxy/nebula_1.png",
                                "pictures/galaxy/nebula_2.png", "pictures/galaxy/nebula_3.png"}) {
        reads.emplace_back([picture] { engine::Texture::Get(picture).Bind(); });
    }
    for (const std::string model :
         {"planet_P0H0", "planet_P0H1", "planet_P0H2", "star_path", "nebula", "flag"}) {
        reads.emplace_back([model] {
            if (engine::IsAssetHere("models/" + model + ".glb")) { // nobody waits for what he doesn't see yet
                engine::Model::Get(model);
            }
        });
    }
    return reads;
}

engine::Routine Galaxy::ReadAhead()
{
    for (const auto& read : FirstReads()) {
        co_await engine::RealSeconds{1};
        read();
    }
}

void Galaxy::OnAttach()
{
    constexpr float planetRadius = 1.25f; // with the light around it
    constexpr float pathLength = 2.4f;
    const auto& places = progression::Places().GetAllHangarsBalance();
    for (std::size_t i = 0; i < places.size(); ++i) {
        const HangarId hangar = places[i].hangarId;
        const Spot spot = SpotOf(i);
        Object& world = Object::Create(hangar.ToString(), &Owner(), false);
        world.SetPosition({spot.at, 0});
        world.SetScale(spot.size);
        planets.emplace_back(world.Add<Planet>(hangar));
        AddGlow(spot.at, places[i].regionId);
        if (i == 0) {
            continue;
        }
        const glm::vec2 before = SpotOf(i - 1).at;
        const glm::vec2 way = spot.at - before;
        StarPath& path = MapModel::Make<StarPath>(Owner(), {(before + spot.at) / 2.0f, 0.3f}, hangar);
        path.Owner().SetAngles({0, 0, glm::degrees(std::atan2(way.y, way.x))});
        path.Owner().SetScale((glm::length(way) - 2 * planetRadius) / pathLength);
        paths.emplace_back(path);

        const glm::vec3 infront{spot.at.x * 0.5f, spot.at.y + 0.3f, -0.6f};
        Nebula& nebula =
            MapModel::Make<Nebula>(Owner(), infront, hangar, RegionColour(places[i].regionId, 0.85f));
        if (i == 1) {
            tutorialNebula = nebula;
        } else {
            nebulas.emplace_back(nebula);
        }
    }
    seasonPlace = Object::Create("SeasonPlace", &Owner());
    seasonPlace->SetPosition({SeasonSpot, 0});
    const Spot beyond = SpotOf(places.size());
    soon = MapModel::Make<MapModel>(Owner(), {beyond.at, 0}, "planet_soon");
    soon->Owner().SetAngles({-20, 0, 0}); // it is seen from below, at the map's upper end
    soon->Show("Unlocked");
    Object& touch = Object::Create("Unknown", &Owner(), false);
    touch.SetPosition({beyond.at, 0});
    touch.Add<engine::input::Collider>().size = glm::vec3(2 * planetRadius);
    unknown = touch.Add<production::WorldClickable>();
    touch.SetActive(true);
    AddBackground();
}

void Galaxy::AddBackground()
{
    auto& environment = Owner().Add<engine::Environment>();
    environment.shadowDepth = 0;
    environment.sky.steps = {{0, Colour::Hex(0x241A5E)},
                             {0.35f, Colour::Hex(0x1E1650)},
                             {0.7f, Colour::Hex(0x1B1248)},
                             {1, Colour::Hex(0x120C2E)}};
    environment.sky.stars = 160;

    // Two layers that move more slowly than the worlds, the farther the less.
    AddLights({HazePicture, 15, 14, Colour::Hex(0x8A5CF0, 0.5f)});
    AddLights({DustPicture, 6.5f, 7, Colour::Hex(0xC9BEFF, 0.8f), true});
}

void Galaxy::AddGlow(glm::vec2 at, int region)
{
    Object& glow = Object::Create("Glow", &Owner());
    glow.SetPosition({at, 9});
    auto& sprite = glow.Add<engine::Sprite>(GlowPicture, glm::vec2(15, 11), RegionColour(region, 0.17f));
    sprite.additive = true;
    sprite.order = -2;
}

void Galaxy::AddLights(const Lights& lights)
{
    const int top = static_cast<int>((planets.back()->Owner().Position().y + 32) / lights.size);
    const int side = static_cast<int>(22 / lights.size); // for wide screens
    for (int row = 0; row <= top; ++row) {
        for (int column = -side; column <= side; ++column) {
            Object& light = Object::Create("Light", &Owner());
            light.SetPosition({static_cast<float>(column) * lights.size,
                               static_cast<float>(row) * lights.size - 8, lights.depth});
            if (lights.isTurned) {
                light.SetAngles({0, 0, 90 * ((2 * row + column * (row + 1)) % 4)});
            }
            auto& sprite = light.Add<engine::Sprite>(lights.picture, glm::vec2(lights.size), lights.colour);
            sprite.additive = true;
            sprite.facesCamera = false;
            sprite.order = -1;
        }
    }
}

Planet* Galaxy::GetPlanet(HangarId hangar) const
{
    return FindBy(planets, hangar);
}

StarPath* Galaxy::GetStarPath(HangarId hangar) const
{
    return FindBy(paths, hangar);
}

Nebula* Galaxy::GetNebula(HangarId hangar) const
{
    return tutorialNebula->hangar == hangar ? tutorialNebula.Get() : FindBy(nebulas, hangar);
}

BasePlanet* Galaxy::ActivePlanet() const
{
    const core::HangarSession* session = core::HangarSession::Current();
    const HangarId here = session ? session->Info().HangarId() : HangarId::FirstHangar;
    return here.IsSeasonal() ? SeasonalPlanet() : GetPlanet(here);
}

void Galaxy::EvaluateState()
{
    const bool isSecondKnown = core::Tutorial().IsStepComplete(core::TutorialStepId::FirstPlanetProgress);
    for (const auto& planet : planets) {
        planet->EvaluateState();
        if (StarPath* path = GetStarPath(planet->hangar)) {
            path->ShowState(planet->State());
        }
        if (Nebula* nebula = GetNebula(planet->hangar)) {
            const bool hides = nebula == tutorialNebula.Get() && !isSecondKnown;
            nebula->ShowState(hides ? progression::HangarState::Hidden : planet->State());
        }
    }
    if (BasePlanet* seasonal = SeasonalPlanet()) {
        seasonal->EvaluateState();
    }
}

production::CameraAreas Galaxy::Areas() const
{
    constexpr float lowest = 2.85f; // the first world and its card stand over the lower buttons
    constexpr float aboveLast = 0.6f;
    constexpr float pull = 2;
    const auto locked = std::ranges::find(planets, progression::HangarState::Locked, &Planet::State);
    const Planet& last = locked != planets.end() ? **locked : *planets.back();
    const float highest = std::max(lowest, last.Owner().Position().y + aboveLast);
    return {{{0, lowest}, {0, highest}}, {{0, lowest - pull}, {0, highest + pull}}};
}

void Galaxy::OnPresent()
{
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera) {
        return;
    }
    const glm::vec3 eye = camera->Owner().WorldPosition();
    const float half = std::abs(eye.z) * std::tan(glm::radians(camera->fieldOfView / 2)) + 1.6f;
    const auto look = [&](auto& thing) {
        thing.SetInView(std::abs(thing.Owner().WorldPosition().y - eye.y) < half);
    };
    for (const auto& planet : planets) {
        look(*planet);
    }
    for (const auto& path : paths) {
        look(*path);
    }
    for (const auto& nebula : nebulas) {
        look(*nebula);
    }
    look(*tutorialNebula);
    look(*soon);
    if (BasePlanet* seasonal = SeasonalPlanet()) {
        look(*seasonal);
    }
}

} // namespace ui
