#include "screens/universe_map/map_surprises.h"

#include "boosts/gifts/gift_manager.h"
#include "boosts/incidents/incident_manager.h"
#include "core/game_info.h"
#include "core/session.h"
#include "production/camera/camera_drag.h"
#include "screens/universe_map/galaxy/galaxy.h"
#include "screens/universe_map/universe_map.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/hud/persistent_ui.h"

#include <glm/geometric.hpp>

#include <algorithm>

namespace ui {

MapSurprises::MapSurprises(UniverseMap& universe) : map(universe)
{
    auto& incidents = core::Get<boosts::IncidentManager>();
    subscriptions += incidents.OnBreakOut.Subscribe([this](const boosts::Incident&) { Warn(); });
    subscriptions +=
        incidents.OnSettled.Subscribe([this](const boosts::Incident&, const economy::Currency&) { Warn(); });
    subscriptions += core::GameSession::Current()->OnSpaceCenterInitialized.Subscribe([this] { Warn(); });

    auto& gifts = core::Get<boosts::GiftManager>();
    gifts.ufoPlace = [this] { return NearestUfoPlace(); };
    // Nothing else is to be seen while a new world wakes up.
    subscriptions += map.OnCinematicStart.Subscribe([this, &gifts] {
        if (boosts::Actor* visitor = gifts.Visitor(); visitor && map.IsOpen()) {
            visitor->Owner().Destroy();
        }
    });
}

// The incident in the hangar on screen needs no warning, and nobody is called away from a season.
void MapSurprises::Warn() const
{
    const core::HangarSession* here = core::HangarSession::Current();
    const bool isAtSeason = here && here->Info().HangarId().IsSeasonal();
    const auto& active = core::Get<boosts::IncidentManager>().Active();
    const bool isTroubleElsewhere = std::ranges::any_of(
        active, [here](const auto& entry) { return !here || here->Info().HangarId() != entry.first; });
    PersistentUI::Current()->Find<CommandTableUI>()->UniverseMapTab().ShowWarning(isTroubleElsewhere &&
                                                                                  !isAtSeason);
}

engine::Object* MapSurprises::NearestUfoPlace() const
{
    if (!map.IsOpen() || map.IsCinematicRunning()) {
        return nullptr;
    }
    const glm::vec3 eye = map.Drag().Owner().WorldPosition();
    engine::Object* nearest = nullptr;
    float shortest = 0;
    for (const auto& planet : map.Galaxy().Planets()) {
        const float distance = glm::distance(eye, planet->UfoPivot().WorldPosition());
        const bool isOwned = planet->State() == progression::HangarState::New ||
                             planet->State() == progression::HangarState::Unlocked;
        if (isOwned && (!nearest || distance < shortest)) {
            nearest = &planet->UfoPivot();
            shortest = distance;
        }
    }
    return nearest;
}

} // namespace ui
