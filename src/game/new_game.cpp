#include "game/new_game.h"

#include "core/save/game_session_model.h"
#include "core/save/player_model.h"

namespace game {

using foundation::Number;

void PrepareNewGame(core::PlayerModel& player, const core::GameSessionModel& session)
{
    core::SoftCurrencyModel& coins = player.softCurrency;
    if (session.totalRocketsLaunched == 0 && coins.totalEarned == Number::Zero) {
        coins.current = coins.totalEarned = Number(300);
    }
}

} // namespace game
