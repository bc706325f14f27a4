#include "core/save/game_session_model.h"
#include "core/session.h"
#include "devtools/options/groups.h"
#include "economy/balance/balance_of.h"
#include "economy/player/player.h"
#include "production/crews/work_areas.h"
#include "production/hangar/hangar_manager.h"
#include "production/mission/mission.h"
#include "production/mission/mission_end.h"
#include "production/rocket/payload.h"
#include "tutorial/tutorial_manager.h"

#include <algorithm>
#include <stdexcept>

namespace devtools {

namespace {

using economy::CurrencyEarnSource;

production::HangarManager& Hangar()
{
    return core::Get<production::HangarManager>();
}

/// Each is paid as if its rocket had been launched, with nothing caught in flight.
void SkipMissions(int count)
{
    for (int i = 0; i < count; ++i) {
        core::GameInfo& info = Hangar().GameInfo();
        if (info.CurrentObjective()->state == core::ObjectiveStateEnum::MissionEndObjectiveState) {
            throw std::logic_error("a rocket is on its way: first see it off");
        }
        production::PayForLaunch(info);
        production::TakePay(production::LatestPay(info));
        info.CurrentObjective()->state = core::ObjectiveStateEnum::MissionEndObjectiveState;
        Hangar().EndMission();
    }
    // Whoever has flown needs no guide to the first launch.
    auto& guide = core::Get<tutorial::TutorialManager>();
    if (count > 0 && !guide.IsStepComplete(core::TutorialStepId::LaunchFirstRocket)) {
        guide.SkipTo(core::TutorialStepId::FirstPlanetProgress);
    }
}

void OpenAllFloors()
{
    for (production::BaseWorkArea* area : production::WorkAreasOf(Hangar().Mission())) {
        area->OverrideUnlockCost(foundation::Number::Zero);
        area->Unlock();
    }
}

void LevelUpEverything(int levels)
{
    for (production::BaseWorkArea* area : production::WorkAreasOf(Hangar().Mission())) {
        area->UpgradeFloor(levels);
    }
}

void AdvanceObjective(double amount)
{
    Hangar().Mission().objectives->ForceUpdateProgress(foundation::Number(amount));
}

void SkipCurrentObjective()
{
    production::Mission& mission = Hangar().Mission();
    if (mission.payload) {
        mission.wallet->EarnSilent(mission.payload->Cost(), CurrencyEarnSource::Hack);
        mission.payload->BuyPayload();
    } else {
        mission.objectives->ForceUpdateProgress(mission.objectives->RocketBuild().goal);
    }
}

void UnlockAllHangars()
{
    core::GameSession& session = *core::GameSession::Current();
    int rockets = session.Model().totalRocketsLaunched;
    foundation::Number price;
    const auto hangars =
        economy::BalanceOf(core::HangarId::FirstHangar, economy::TutorialRockets).GetAllHangarsBalance();
    for (const economy::HangarBalance& hangar : hangars) {
        rockets = std::max(rockets, hangar.rocketsToUnlock);
        price = price + hangar.unlockCost;
    }
    session.Model().totalRocketsLaunched = rockets;
    session.Get<economy::Player>().softCurrencyWallet.EarnSilent(price, CurrencyEarnSource::Hack);
    for (const economy::HangarBalance& hangar : hangars) {
        session.UnlockHangar(hangar.hangarId);
    }
}

} // namespace

OptionGroup Groups::Missions()
{
    const auto rockets = [] {
        return static_cast<double>(core::GameSession::Current()->Model().totalRocketsLaunched);
    };
    const auto launch = [=](double total) {
        core::GameSession::Current()->LaunchRockets(static_cast<int>(total - rockets()));
    };
    const auto guideStep = [] {
        return static_cast<double>(
            core::GameSession::Current()->Model().tutorial.sequences.front()->CurrentStep());
    };
    const auto goToStep = [](double step) {
        core::Get<tutorial::TutorialManager>().SkipTo(
            static_cast<core::TutorialStepId>(static_cast<int>(step)));
    };
    const auto say = [](bool inBubble) {
        return Text{"TERM", [inBubble](const std::string& term) {
                        core::Get<tutorial::TutorialManager>().Say(term, inBubble);
                    }};
    };
    return {"Missions",
            {{"SkipMissions", Times(SkipMissions)},
             {"AdvanceObjective", Number{[] { return 0.0; }, AdvanceObjective, 0}},
             {"SkipCurrentObjective", SkipCurrentObjective},
             {"OpenAllFloors", OpenAllFloors},
             {"LevelUpEverything", Times(LevelUpEverything)},
             {"TotalRocketsLaunched", Number{rockets, launch, 0, 100000}},
             {"UnlockAllHangars", UnlockAllHangars},
             {"SkipTutorial", [] { core::Get<tutorial::TutorialManager>().Skip(); }},
             {"TutorialStep", Number{guideStep, goToStep, 0, 117}},
             {"ShowBigOrrin", say(false)},
             {"ShowOrrin", say(true)}}};
}

} // namespace devtools
