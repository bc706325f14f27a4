#include "production/mission/build_goal.h"

#include "core/save/hangar_rules.h"
#include "core/session.h"
#include "economy/balance/balance_of.h"
#include "production/mission/hangar.h"
#include "production/mission/hangar_modifiers_manager.h"

namespace production {

using foundation::Number;

namespace {

Number BuildGoal(core::HangarId hangar, int mission)
{
    const economy::BalanceDatabase& balance = economy::BalanceOf(hangar);
    if (hangar.IsSeasonal()) {
        return Number(balance.GetGameBalance(hangar, 0).startingFloorCount);
    }
    core::GameSession& session = *core::GameSession::Current();
    return balance.GetGameBalance(hangar, mission)
        .GetScienceGoal(Hangar::Of(*session.Hangar(hangar)).modifiersManager->Modifiers(),
                        session.Get<HangarModifiersManager>().Modifiers());
}

// A seasonal hangar begins with all its floors.
int SeasonStartLevel(core::HangarId hangar)
{
    return economy::BalanceOf(hangar).GetGameBalance(hangar, 0).startingFloorCount + 1;
}

} // namespace

void ProvideBuildGoals()
{
    core::Rules().buildGoal = BuildGoal;
    core::Rules().seasonStartLevel = SeasonStartLevel;
}

} // namespace production
