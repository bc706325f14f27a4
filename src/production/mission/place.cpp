#include "production/mission/place.h"

#include "economy/game_context.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "engine/render/environment.h"
#include "engine/render/particles.h"

#include <fmt/format.h>
#include <glm/geometric.hpp>

#include <array>
#include <map>
#include <stdexcept>

namespace production {

namespace {

using Places = std::map<std::string, Place>;

Places Load()
{
    const std::string path = "models/places.json";
    Places places;
    std::string error;
    if (!engine::FromJson(engine::ReadAsset(path).value_or(""), places, &error)) {
        throw std::runtime_error(path + ": " + error);
    }
    return places;
}

// Where the colours of the sky stand in the picture, from its lower to its upper edge.
constexpr std::array SkyHeights{0.0f, 0.4f, 0.52f, 0.72f, 1.0f};

/// Colours light without making it brighter or darker.
glm::vec3 Tint(const engine::Colour& colour)
{
    const glm::vec3 light = colour.Light();
    return light / glm::dot(light, {0.3f, 0.55f, 0.15f});
}

} // namespace

const Place& Place::Of(core::HangarId hangar)
{
    static const Places places = Load();
    const economy::SeasonLook* season = hangar.IsSeasonal() ? economy::Context().seasonLook() : nullptr;
    const auto found =
        places.find(season ? fmt::format("{}_{}", season->name, hangar.hangar + 1) : hangar.ToString());
    return found != places.end() ? found->second : places.at(core::HangarId::FirstHangar.ToString());
}

void Place::ApplyTo(engine::Environment& environment) const
{
    environment.fog = {true, fogColour, fogStart, fogEnd};
    environment.sky.steps.clear();
    for (std::size_t i = 0; i < SkyHeights.size() && i < sky.size(); ++i) {
        environment.sky.steps.push_back({SkyHeights[i], sky[i]});
    }
    environment.sky.stars = stars ? 220 : 0;
    environment.key.light *= Tint(light);
    environment.fromAbove *= Tint(shade);
    environment.fromBelow *= Tint(shade);
    environment.rim.light = edge.Light();
}

} // namespace production
