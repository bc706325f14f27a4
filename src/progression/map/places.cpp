#include "progression/map/places.h"

#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/balance/balance_of.h"
#include "economy/player/player.h"

#include <algorithm>

namespace progression {

using core::HangarId;

namespace {

bool IsOwned(HangarId hangar)
{
    return std::ranges::count(core::GameSession::Current()->Model().availableHangars, hangar) > 0;
}

} // namespace

const economy::BalanceDatabase& Places()
{
    return economy::BalanceOf(HangarId::FirstHangar, economy::TutorialRockets);
}

HangarState StateOf(HangarId hangar)
{
    core::GameSession& session = *core::GameSession::Current();
    if (IsOwned(hangar)) {
        const core::GameInfo* info = session.Hangar(hangar);
        return info && info->HasVisitedHangar() ? HangarState::Unlocked : HangarState::New;
    }
    const economy::HangarBalance* before = Places().GetPreviousHangar(hangar);
    return before && IsOwned(before->hangarId) && RocketsUntilSale(*before) == 0 ? HangarState::Locked
                                                                                 : HangarState::Hidden;
}

HangarId NextPlace()
{
    const auto& path = Places().GetAllHangarsBalance();
    const auto next = std::ranges::find_if_not(path, IsOwned, &economy::HangarBalance::hangarId);
    return next == path.end() ? HangarId::Invalid : next->hangarId;
}

int RocketsUntilSale(const economy::HangarBalance& place)
{
    return std::max(0, place.rocketsToUnlock - core::GameSession::Current()->Model().totalRocketsLaunched);
}

bool CanBuy(HangarId hangar)
{
    const economy::HangarBalance* place = Places().GetHangarBalance(hangar);
    return place && RocketsUntilSale(*place) == 0 && !IsOwned(hangar) &&
           economy::Player::Current().softCurrencyWallet.CanSpend(place->unlockCost);
}

} // namespace progression
