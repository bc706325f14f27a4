#include "tutorial/steps/first_fire.h"

#include "boosts/incidents/incident_manager.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "tutorial/steps/hangar.h"

#include <memory>

namespace tutorial {

using engine::Routine;

Routine FightFirstFire(Guide& guide)
{
    auto& incidents = core::Get<boosts::IncidentManager>();
    while (core::GameSession::Current()->Model().availableHangars.size() < 2 || !Guide::IsCalm()) {
        co_await engine::Seconds{1};
    }
    if (incidents.Active().empty()) {
        incidents.StartFirstFire();
    }
    if (incidents.Active().empty()) {
        co_return;
    }
    const core::HangarId burning = incidents.Active().begin()->first;
    const auto settled = std::make_shared<bool>(false);
    const auto listening = incidents.OnSettled.Subscribe(
        [settled](const boosts::Incident&, const economy::Currency&) { *settled = true; });
    const auto isThere = [burning] {
        const core::HangarSession* hangar = core::HangarSession::Current();
        return hangar && hangar->Info().HangarId() == burning;
    };
    // Entering the other hangar begins this anew, there.
    co_await guide.Lead({.targets = {burning.ToString() + "/Unlocked", "Footer/Map/Tab"},
                         .term = "Main/tutorial_first_dynamic_event_01",
                         .portrait = "worried"},
                        isThere);
    co_await guide.Lead({.targets = {"WorkAreaUI/Warning"},
                         .term = "Main/tutorial_first_dynamic_event_02",
                         .portrait = "worried"},
                        [settled] { return *settled; });
    co_await guide.Remark("Main/tutorial_first_dynamic_event_03");
}

} // namespace tutorial
