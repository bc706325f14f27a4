#include "tutorial/steps/first_fire.h"

#include "boosts/incidents/incident_manager.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "production/camera/camera_drag.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"
#include "screens/hangar/work_area_ui.h"
#include "screens/universe_map/galaxy/galaxy.h"
#include "screens/universe_map/universe_map.h"
#include "screens/universe_map/universe_ui.h"
#include "tutorial/steps/hangar.h"
#include "ui/worlds/worlds.h"

#include <algorithm>
#include <memory>
#include <optional>

namespace tutorial {

using engine::Routine;

namespace {

const Spot Hangar("{}/Unlocked");
const Spot Map("Footer/Map/Tab");
const Spot Trouble("WorkAreaUI/Warning");

bool IsWorkGoingOnElsewhere()
{
    core::GameSession& session = *core::GameSession::Current();
    const core::HangarId here = session.ActiveHangar()->Info().HangarId();
    return std::ranges::any_of(session.Model().availableHangars, [&](core::HangarId id) {
        const core::GameInfo* hangar = id == here ? nullptr : session.Hangar(id);
        return hangar && !hangar->Deliverer()->locked && !hangar->Elevator()->locked &&
               hangar->GetUnlockedFloorCount() > 0;
    });
}

void LookAtTrouble()
{
    for (const production::BaseWorkArea* area : production::WorkAreasOf(core::Get<production::Mission>())) {
        const ui::WorkAreaUI* button = ButtonOf(*area);
        if (button && button->Warning().Owner().IsActiveSelf()) {
            LookAt(*area);
        }
    }
}

/// On the map, which may have opened elsewhere.
void LookAtPlace(core::HangarId hangar)
{
    auto& map = core::Get<ui::UniverseMap>();
    if (!map.IsOpen() || map.Screen().IsCinematicActive()) {
        return;
    }
    if (const ui::BasePlanet* planet = map.Galaxy().GetPlanet(hangar)) {
        constexpr float seconds = 0.4f;
        map.Drag().AnimateToPosition(map.Galaxy().PlaceOf(*planet), seconds);
    }
}

} // namespace

Routine FightFirstFire(Guide& guide)
{
    // The substep keeps how much of it has been told, and that the fire is out: whoever flies home before
    // that was praised finds no second one.
    enum { Told = 1, Explained, Out };
    if (guide.Substep() >= Out) {
        co_return;
    }
    co_await engine::Until{[] { // nobody is called away from a season
        const core::HangarSession* hangar = core::HangarSession::Current();
        return hangar && !hangar->Info().HangarId().IsSeasonal();
    }};
    auto& incidents = core::Get<boosts::IncidentManager>();
    if (incidents.Active().empty()) {
        std::optional<Turn> turn;
        co_await guide.TakeTurn(turn, [] { return Guide::IsCalm() && IsWorkGoingOnElsewhere(); });
        if (incidents.Active().empty()) {
            incidents.StartFirstFire();
        }
    }
    if (incidents.Active().empty()) {
        co_return;
    }
    const core::HangarId burning = incidents.Active().begin()->first;
    const auto settled = std::make_shared<bool>(false);
    const auto listening =
        incidents.OnSettled.Subscribe([settled, &guide](const boosts::Incident&, const economy::Currency&) {
            *settled = true;
            guide.Substep() = Out;
        });
    const auto isThere = [burning] {
        const core::HangarSession* hangar = core::HangarSession::Current();
        return hangar && hangar->Info().HangarId() == burning;
    };
    // Entering the other hangar begins this anew, there.
    co_await guide.Lead({.targets = {Hangar.For(burning.ToString()), Map.When(Guide::IsCalm)},
                         .term = "Main/tutorial_first_dynamic_event_01",
                         .look = [burning] { LookAtPlace(burning); },
                         .portrait = "worried",
                         .told = Told},
                        isThere);
    co_await guide.Lead({.targets = {Trouble},
                         .term = "Main/tutorial_first_dynamic_event_02",
                         .look = LookAtTrouble,
                         .portrait = "worried",
                         .told = Explained},
                        [settled] { return *settled; });
    co_await guide.Remark({.term = "Main/tutorial_first_dynamic_event_03",
                           .fits = [] { return ui::Worlds::IsVisible(ui::Backdrop::Hangar); }});
}

} // namespace tutorial
