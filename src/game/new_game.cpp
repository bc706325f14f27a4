#include "game/new_game.h"

#include "core/save/game_session_model.h"
#include "core/save/player_model.h"
#include "production/areas/work_areas.h"
#include "production/hangar_context.h"

#include <algorithm>
#include <vector>

namespace game {

using foundation::Number;

namespace {
const Number firstCoins(300);

std::vector<production::BaseWorkArea*> FirstAreas(const production::HangarContext& hangar)
{
    return {hangar.deliverer.Get(), hangar.elevator.Get(), hangar.engineers.front().Get()};
}
} // namespace

void PrepareNewGame(core::PlayerModel& player, const core::GameSessionModel& session)
{
    core::SoftCurrencyModel& coins = player.softCurrency;
    if (session.totalRocketsLaunched == 0 && coins.totalEarned == Number::Zero) {
        coins.current = coins.totalEarned = firstCoins;
    }
}

engine::Subscriptions PriceFirstCrews(production::HangarContext& hangar,
                                      const core::GameSessionModel& session)
{
    engine::Subscriptions subscriptions;
    if (session.totalRocketsLaunched > 0 || hangar.info->HangarId() != core::HangarId::FirstHangar) {
        return subscriptions;
    }
    const auto price = [&hangar] {
        const Number& coins = hangar.wallet->Current();
        std::vector<production::BaseWorkArea*> unhired = FirstAreas(hangar);
        std::erase_if(unhired, [](const production::BaseWorkArea* area) { return !area->IsLocked(); });
        for (production::BaseWorkArea* area : unhired) {
            area->OverrideUnlockCost(
                std::min(firstCoins / Number(3), coins / Number(static_cast<int>(unhired.size()))));
        }
    };
    price();
    subscriptions += hangar.wallet->OnChange.Subscribe([price](const Number&) { price(); });
    for (production::BaseWorkArea* area : FirstAreas(hangar)) {
        subscriptions += area->OnUnlock.Subscribe(price);
    }
    return subscriptions;
}

} // namespace game
