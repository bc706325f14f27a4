#include "core/game_info.h"
#include "core/save/persistence.h"
#include "core/save/player_model.h"
#include "core/session.h"
#include "devtools/options/groups.h"
#include "engine/scene/now.h"
#include "production/mission/hangar.h"
#include "production/research/research_center.h"
#include "progression/missions/daily_mission_manager.h"

namespace devtools {

namespace {

progression::DailyMissionManager& Missions()
{
    return core::Get<progression::DailyMissionManager>();
}

void CompleteDailyMissions()
{
    Missions().Visit();
    for (const auto& mission : Missions().Missions()) {
        mission->progress = mission->objective;
    }
    Missions().Fill();
}

void EndMissionWaits()
{
    core::Persistence::GetPlayer().missions.dailyMissionsCooldownDates.clear();
    Missions().Fill();
}

void AllowFreeReplace()
{
    core::Persistence::GetPlayer().missions.dailyMissionFreeReplaceDate = engine::UtcNow().AddDays(-1);
}

void BuyEveryResearch(int levels)
{
    for (production::ResearchSet* set : {&core::Get<production::ResearchCenter>().Global(),
                                         production::Hangar::Current().researches.get()}) {
        for (const production::Research& research : set->Researches()) {
            for (int i = 0; i < levels && !research.IsComplete(); ++i) {
                research.Price().EarnSilent(economy::CurrencyEarnSource::Hack);
                set->Upgrade(research.Id());
            }
        }
    }
}

} // namespace

OptionGroup Groups::Progress()
{
    return {"Progress",
            {{"CompleteDailyMissions", CompleteDailyMissions},
             {"EndMissionWaits", EndMissionWaits},
             {"AllowFreeReplace", AllowFreeReplace},
             {"BuyEveryResearch", Times(BuyEveryResearch)}}};
}

} // namespace devtools
