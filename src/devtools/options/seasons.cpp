#include "core/game_info.h"
#include "core/session.h"
#include "devtools/options/groups.h"
#include "engine/app/application.h"
#include "engine/scene/now.h"
#include "production/crews/work_areas.h"
#include "production/hangar/hangar_manager.h"
#include "production/mission/mission.h"
#include "production/rocket/payload.h"
#include "progression/seasons/season_manager.h"
#include "screens/season/season_ui.h"

#include <stdexcept>
#include <utility>

namespace devtools {

namespace {

progression::SeasonManager& Manager()
{
    return core::Get<progression::SeasonManager>();
}

progression::SeasonManager& OpenSeason()
{
    if (!Manager().IsOpen()) {
        throw std::logic_error("no season is open: it takes seven rockets, and the right day");
    }
    return Manager();
}

void Enter()
{
    core::GameSession::Current()->ChangeGameContext(OpenSeason().Season().currentHangar);
}

production::Mission& Mission()
{
    auto* mission = core::Find<production::Mission>();
    if (!mission || !mission->info->HangarId().IsSeasonal()) {
        throw std::logic_error("this isn't a season's hangar");
    }
    return *mission;
}

/// The lowest ones first, with their prizes.
void BuildSteps(int count)
{
    for (; count > 0; --count) {
        production::Mission& mission = Mission();
        const auto& floors = mission.engineers;
        const auto next = std::ranges::find_if(floors, [](const auto& floor) { return floor->IsLocked(); });
        if (next != floors.end()) {
            (*next)->OverrideUnlockCost(foundation::Number::Zero);
            (*next)->Unlock();
        } else if (mission.payload) {
            mission.wallet->EarnSilent(mission.payload->Cost(), economy::CurrencyEarnSource::Hack);
            mission.payload->BuyPayload();
        }
    }
}

/// With all that its rocket pays, but without the flight.
void FinishHangars(int count)
{
    for (; count > 0; --count) {
        BuildSteps(progression::SeasonManager::Steps(Mission().info->HangarId()));
        Mission().info->CurrentObjective()->state = core::ObjectiveStateEnum::MissionEndObjectiveState;
        core::Get<production::HangarManager>().EndMission();
    }
}

/// It closes, as when the schedule names none for its days. It is there again when the player comes back from
/// elsewhere.
void EndSeason()
{
    progression::SeasonManager& manager = OpenSeason();
    const engine::DateTime end = manager.Season().endTimeUtc;
    const progression::SeasonSource schedule = std::exchange(
        manager.source, [end](progression::WhichSeason, const progression::SeasonAnswer& answer) {
            answer(core::SeasonEventInfo{.startTimeUtc = end});
        });
    manager.FollowSchedule();
    manager.source = schedule;
}

/// As if the game had been left until the next one runs.
void NextSeason()
{
    engine::Application& game = engine::Application::Current();
    game.OnPause();
    engine::Clock& clock = game.GetWorld().Time();
    clock.Simulate(clock.UtcNow() < Manager().Season().startTimeUtc
                       ? Manager().Season().startTimeUtc.AddHours(1)
                       : Manager().Season().endTimeUtc.AddDays(2).AddHours(1));
    game.OnResume();
}

} // namespace

OptionGroup Groups::Seasons()
{
    return {"Seasons",
            {{"EnterSeason", Enter},
             {"ShowSeason", ui::SeasonUI::Show},
             {"BuildSeasonSteps", Times(BuildSteps)},
             {"FinishSeasonHangars", Times(FinishHangars)},
             {"UnlockSeasonPass", [] { OpenSeason().UnlockPass(); }},
             {"EndSeason", EndSeason},
             {"NextSeason", NextSeason}}};
}

} // namespace devtools
