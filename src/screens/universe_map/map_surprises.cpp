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

namespace ui {

MapSurprises::MapSurprises(UniverseMap& universe) : map(universe)
{
    auto& incidents = core::Get<boosts::IncidentManager>();
    subscriptions += incidents.OnBreakOut.Subscribe([](const boosts::Incident&) { Warn(); });
    subscriptions +=
        incidents.OnSettled.Subscribe([](const boosts::Incident&, const economy::Currency&) { Warn(); });
    subscriptions += core::GameSession::Current()->OnSpaceCenterInitialized.Subscribe([] { Warn(); });

    auto& gifts = core::Get<boosts::GiftManager>();
    gifts.ufoPlace = [this] { return NearestUfoPlace(); };
    // Nothing else is to be seen while a new world wakes up.
    subscriptions += map.OnCinematicStart.Subscribe([this, &gifts] {
        if (boosts::Actor* visitor = gifts.Visitor(); visitor && map.IsOpen()) {
            visitor->Owner().Destroy();
        }
    });
}

std::vector<core::HangarId> MapSurprises::CallsForHelp()
{
    const core::HangarSession* session = core::HangarSession::Current();
    const core::HangarId here = session ? session->Info().HangarId() : core::HangarId::Invalid;
    std::vector<core::HangarId> places;
    for (const auto& [place, incident] : core::Get<boosts::IncidentManager>().Active()) {
        if (place != here && !here.IsSeasonal()) {
            places.push_back(place);
        }
    }
    return places;
}

void MapSurprises::Warn()
{
    PersistentUI::Current()->Find<CommandTableUI>()->UniverseMapTab().ShowWarning(!CallsForHelp().empty());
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
