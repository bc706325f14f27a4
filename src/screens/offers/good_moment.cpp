#include "screens/offers/good_moment.h"

#include "boosts/incidents/incident_manager.h"
#include "core/game_info.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "engine/scene/now.h"
#include "engine/ui/touch.h"
#include "production/launch/is_launching.h"
#include "services/ads/ad_manager.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/popups/quiet_moments.h"
#include "ui/worlds/worlds.h"

namespace ui {

namespace {

/// By an incident, a lesson, a gift that is being handed over, or whatever lies over the game.
bool IsPlayerNeeded()
{
    const core::HangarSession* hangar = core::HangarSession::Current();
    return !hangar || QuietMoments::IsTaken() || core::Tutorial().IsTeaching() ||
           CloseableUIManager::Current()->backKeyLocks.IsHeld() ||
           core::Get<boosts::IncidentManager>().Find(hangar->Info().HangarId());
}

} // namespace

GoodMoment::GoodMoment()
    : touching(engine::input::Touches::Get().OnEnd.Subscribe(
          [this](const engine::input::Touch&) { lastTouch = engine::RealNow(); }))
{
}

bool GoodMoment::IsNow()
{
    constexpr int arrival = 20; // seconds of rest, however late they come
    constexpr double breath = 10;
    constexpr double look = 2; // with nothing open and no finger on the screen
    const double now = engine::RealNow();
    const auto* ads = core::Find<services::AdManager>();
    if (!Worlds::IsVisible(Backdrop::Hangar) || production::IsLaunching() || (ads && ads->IsShowing())) {
        rested = 0;
    }
    if (IsPlayerNeeded()) {
        lastEvent = now;
    } else if (CloseableUIManager::Current()->AnyCloseableOpen()) {
        lastTouch = now;
    }
    const bool rests =
        now > lastEvent + breath && now >= lastTouch + look && QuietMoments::IsNow() &&
        Worlds::IsVisible(Backdrop::Hangar) &&
        core::HangarSession::Current()->Info().GetUnlockedFloorCount() > 0; // crews are at work
    return rests && ++rested <= arrival;
}

} // namespace ui
