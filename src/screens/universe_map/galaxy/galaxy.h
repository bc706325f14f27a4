#pragma once

#include "core/types/hangar_id.h"
#include "engine/scene/component.h"
#include "production/camera/camera_bounds.h"
#include "screens/universe_map/galaxy/map_effects.h"
#include "screens/universe_map/galaxy/planet.h"

#include <functional>
#include <string>
#include <vector>

namespace ui {

/// The worlds along their path of stars, from the bottom up, and what hides those that are still to come.
class Galaxy : public engine::Component {
public:
    static constexpr float Width = 7.1f; ///< what a screen has to show of it

    /// They read what the first look at the map takes, each a part of it.
    static std::vector<std::function<void()>> FirstReads();
    /// Does so while the player is still in a hangar.
    static engine::Routine ReadAhead();

    void OnAttach() override;

    /// In the order of the path.
    const std::vector<engine::Ref<Planet>>& Planets() const { return planets; }
    // None for a place that this version doesn't know, as friends may have reached one.
    Planet* GetPlanet(core::HangarId hangar) const;
    StarPath* GetStarPath(core::HangarId hangar) const;
    Nebula* GetNebula(core::HangarId hangar) const;
    /// In front of the second world until the player has seen his first launch count.
    Nebula& TutorialNebula() const { return *tutorialNebula; }

    /// Beside the path. A season puts its planet below it.
    engine::Object& SeasonPlace() const { return *seasonPlace; }
    BasePlanet* SeasonalPlanet() const { return seasonPlace->Find<BasePlanet>(); }

    /// That of the hangar on screen.
    BasePlanet* ActivePlanet() const;

    /// On the map, as its camera counts.
    glm::vec2 PlaceOf(const BasePlanet& planet) const
    {
        return glm::vec2(planet.Owner().WorldPosition() - Owner().WorldPosition());
    }

    /// What lies beyond the last world.
    production::WorldClickable& Unknown() const { return *unknown; }

    void EvaluateState();
    /// From the first world up to the next one for sale.
    production::CameraAreas Areas() const;

    void OnPresent() override;

private:
    void AddBackground();
    /// The light of a region, around each of its worlds.
    void AddGlow(glm::vec2 at, int region);
    struct Lights {
        const char* picture; // tiles
        float size;
        float depth;
        engine::Colour colour;
        bool isTurned = false; // each tile otherwise, so that nobody sees them repeat
    };
    void AddLights(const Lights& lights);

    std::vector<engine::Ref<Planet>> planets;
    std::vector<engine::Ref<StarPath>> paths;
    std::vector<engine::Ref<Nebula>> nebulas;
    engine::Ref<Nebula> tutorialNebula;
    engine::Ref<MapModel> soon; ///< after the last one
    engine::Ref<production::WorldClickable> unknown;
    engine::Ref<engine::Object> seasonPlace;
};

} // namespace ui
