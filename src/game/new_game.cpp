#include "game/new_game.h"

#include "core/save/game_session_model.h"
#include "core/save/player_model.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"

#include <algorithm>
#include <vector>

namespace game {

using foundation::Number;

namespace {
const Number FirstCoins(300);

std::vector<production::BaseWorkArea*> FirstAreas(const production::Mission& mission)
{
    return {mission.deliverer.Get(), mission.elevator.Get(), mission.engineers.front().Get()};
}
} // namespace

void PrepareNewGame(core::PlayerModel& player, const core::GameSessionModel& session)
{
    core::SoftCurrencyModel& coins = player.softCurrency;
    if (session.totalRocketsLaunched == 0 && coins.totalEarned == Number::Zero) {
        coins.current = coins.totalEarned = FirstCoins;
    }
}

void FirstCrews::Setup(production::Mission& mission)
{
    const auto price = [&mission] {
        const Number& coins = mission.wallet->Current();
        std::vector<production::BaseWorkArea*> unhired = FirstAreas(mission);
        std::erase_if(unhired, [](const production::BaseWorkArea* area) { return !area->IsLocked(); });
        for (production::BaseWorkArea* area : unhired) {
            area->OverrideUnlockCost(
                std::min(FirstCoins / Number(3), coins / Number(static_cast<int>(unhired.size()))));
        }
    };
    price();
    subscriptions += mission.wallet->OnChange.Subscribe([price](const Number&) { price(); });
    for (production::BaseWorkArea* area : FirstAreas(mission)) {
        subscriptions += area->OnUnlock.Subscribe(price);
    }
}

} // namespace game
