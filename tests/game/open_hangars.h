#pragma once

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/balance/balance_of.h"
#include "economy/player/player.h"

/// Gives the player every hangar that there is.
inline void OpenAllHangars()
{
    core::GameSession& session = *core::GameSession::Current();
    session.Model().totalRocketsLaunched = 1000;
    for (core::HangarId next = session.NextHangarToUnlock(); next != core::HangarId::Invalid;
         next = session.NextHangarToUnlock()) {
        economy::Player::Current().softCurrencyWallet.EarnSilent(
            economy::BalanceOf(next).GetHangarBalance(next)->unlockCost, economy::CurrencyEarnSource::Other);
        session.UnlockHangar(next);
    }
}
