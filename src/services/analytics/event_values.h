#pragma once

#include "core/game_info.h"
#include "core/save/analytics_model.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "services/analytics/analytics_manager.h"

#include <string_view>

/// What many events tell in the same way, and where they look it up. Without a game, or a hangar on screen,
/// these throw, and the event isn't sent.
namespace services::EventValues {

core::GameSession& Session();
core::GameInfo& HangarInfo();
const core::AnalyticsModel& Statistics();

EventParameter HangarOnScreen();
EventParameter MissionNumber();
EventParameter Rockets();
EventParameter TimePlayed();
EventParameter HardCurrency();
EventParameter AdCurrency();
EventParameter HighestHangar();
EventParameter SecondsSince(std::string_view name, engine::DateTime date);

} // namespace services::EventValues
