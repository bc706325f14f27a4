/*
 * Looks up the values that many events share and pairs each with its fixed parameter name. The
 * lookups for hangar and mission go through HangarInfo, those for rockets and the highest hangar
 * through Session, and both throw when there is nothing to ask. Call them inside the builder given
 * to Send, where the exception is caught; outside it would reach the game.
 */
#include "services/analytics/event_values.h"

#include "core/save/persistence.h"
#include "core/save/player_model.h"
#include "engine/scene/now.h"
#include "services/play_statistics.h"

#include <stdexcept>

namespace services::EventValues {

core::GameSession& Session()
{
    if (core::GameSession* session = core::GameSession::Current()) {
        return *session;
    }
    throw std::logic_error("there is no game session");
}

core::GameInfo& HangarInfo()
{
    // Asked anew each time, as the hangar on screen may change between two events.
    if (core::HangarSession* hangar = core::HangarSession::Current()) {
        return hangar->Info();
    }
    throw std::logic_error("there is no hangar on screen");
}

const core::AnalyticsModel& Statistics()
{
    return core::Get<PlayStatistics>().Model();
}

EventParameter HangarOnScreen()
{
    return {"hangar_id", HangarInfo().HangarId()};
}
EventParameter MissionNumber()
{
    return {"mission_number", HangarInfo().RealLevel()};
}
EventParameter Rockets()
{
    return {"rockets_launched", Session().Model().totalRocketsLaunched};
}
EventParameter TimePlayed()
{
    return {"total_time_played", Statistics().totalTimePlayed};
}
EventParameter HardCurrency()
{
    return {"hc_current", core::Persistence::GetPlayer().hardCurrency.current};
}
EventParameter AdCurrency()
{
    return {"ad_wallet", core::Persistence::GetPlayer().adCurrency.current};
}
EventParameter HighestHangar()
{
    return {"highest_hangar_id", Session().HighestHangar()};
}
// Counts from the date to now: 120 for two minutes ago, and below zero for a date still to come.
EventParameter SecondsSince(std::string_view name, engine::DateTime date)
{
    return {name, (engine::UtcNow() - date).TotalSeconds()};
}

} // namespace services::EventValues
