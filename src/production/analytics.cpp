#include "production/analytics.h"

#include "economy/player/player.h"
#include "services/analytics/event_values.h"

namespace production::Analytics {

using namespace services::EventValues;
using services::Parameters;
using services::Send;

void LevelState(core::ObjectiveStateEnum state, core::RocketBuildObjectiveStateEnum subState, int mission)
{
    Send("LevelState", [&] {
        const core::HangarId hangar = HangarInfo().HangarId();
        return Parameters{
            {"hangar_id", hangar},
            {"mission_number", mission},
            {"current_state_index", static_cast<int>(state)},
            {"current_state_name", state},
            {"current_substate_index", static_cast<int>(subState)},
            {"current_substate_name", static_cast<int>(subState) < 0
                                          ? std::string("None")
                                          : std::string(foundation::EnumName(subState))},
            TimePlayed(),
            {"current_money", core::Get<economy::Player>().GetHangarSoftCurrencyWallet(hangar).Current()}};
    });
}
void ResearchBought(core::HangarId hangar, core::ResearchId research, int level, int maximum,
                    core::CurrencyType paid)
{
    Send("ResearchBought", [&] {
        return Parameters{{"hangar_id", hangar},
                          {"research_id", research},
                          {"research_level", level},
                          {"currency_type", paid},
                          {"percentage_bought", maximum > 0 ? level * 100 / maximum : 0}};
    });
}

} // namespace production::Analytics
