#include "game/new_game.h"

#include "core/save/game_session_model.h"
#include "core/save/player_model.h"
#include "production/areas/work_areas.h"
#include "production/hangar_context.h"

#include <initializer_list>

namespace game {

using foundation::Number;

namespace {
const Number firstCoins(300);
}

void PrepareNewGame(core::PlayerModel& player, const core::GameSessionModel& session)
{
    core::SoftCurrencyModel& coins = player.softCurrency;
    if (session.totalRocketsLaunched == 0 && coins.totalEarned == Number::Zero) {
        coins.current = coins.totalEarned = firstCoins;
    }
}

void PriceFirstCrews(const production::HangarContext& hangar, const core::GameSessionModel& session)
{
    if (session.totalRocketsLaunched > 0 || hangar.info->HangarId() != core::HangarId::FirstHangar) {
        return;
    }
    for (production::BaseWorkArea* area : std::initializer_list<production::BaseWorkArea*>{
             hangar.deliverer.Get(), hangar.elevator.Get(), hangar.engineers.front().Get()}) {
        area->OverrideUnlockCost(firstCoins / Number(3));
    }
}

} // namespace game
