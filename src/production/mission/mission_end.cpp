#include "production/mission/mission_end.h"

#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/save/hangar_models.h"
#include "core/session.h"
#include "economy/balance/balance_of.h"
#include "economy/player/player.h"
#include "economy/remote_settings.h"

#include <algorithm>

namespace production {

using economy::CurrencyEarnSource;
using economy::Player;
using economy::Rewards;

namespace {

core::EndGameModel& Saved()
{
    return core::GameSession::Current()->Model().endGameModel;
}

const economy::GameBalance& TermsOf(core::HangarId place, int mission, int rockets)
{
    return economy::BalanceOf(place, rockets).GetGameBalance(place, mission);
}

} // namespace

int SuppliesOf(const core::GameInfo& hangar)
{
    const int rockets = core::GameSession::Current()->Model().totalRocketsLaunched;
    return TermsOf(hangar.HangarId(), hangar.RealLevel(), rockets).resourceRewardAmount;
}

MissionPay LatestPay(const core::GameInfo& hangar)
{
    // A rocket is counted when the next mission begins.
    const bool isCounted =
        hangar.CurrentObjective()->state != core::ObjectiveStateEnum::MissionEndObjectiveState;
    const int counted = core::GameSession::Current()->Model().totalRocketsLaunched;
    const int before = isCounted ? std::max(0, counted - 1) : counted;
    const int mission = isCounted ? std::max(0, hangar.RealLevel() - 1) : hangar.RealLevel();
    const economy::GameBalance& terms = TermsOf(hangar.HangarId(), mission, before);
    return {.launch = before + 1,
            .chest = std::string(Rewards::GetLaunchReward(before + 1, false)),
            .resource = terms.resourceRewardType,
            .resourceAmount = terms.resourceRewardAmount,
            .credits = std::max(Saved().hardCurrencyEarned,
                                economy::RemoteSettings::Minigame::MinimumStarCreditsReward.Value())};
}

void PayForLaunch(const core::GameInfo& hangar)
{
    // First the flag: whatever happens from here on, the player gets to see what he was given. A season shows
    // nothing.
    Saved() = {.hardCurrencyEarned = 0, .collectedRewards = hangar.HangarId().IsSeasonal()};
    const MissionPay pay = LatestPay(hangar);
    Player& player = Player::Current();
    if (!pay.chest.empty()) {
        player.inventory.Add(pay.chest);
        const bool isGuided = Rewards::GetLaunchReward(pay.launch, true) != pay.chest;
        economy::Context().itemEarned(pay.chest, isGuided ? economy::ItemSource::Tutorial
                                                          : economy::ItemSource::EndMission);
    }
    if (pay.resourceAmount > 0) {
        player.artifactResourcesWallets.GetWallet(pay.resource)
            .Earn(pay.resourceAmount, CurrencyEarnSource::RocketLaunch);
    }
    core::GameSession::Current()->Save();
}

void PayInFlight(int credits, const economy::SourcePosition& place)
{
    Player& player = Player::Current();
    player.hardCurrencyWallet.Earn(credits, CurrencyEarnSource::Minigame, place);
    player.piggyBank.Earn(credits, place);
    Saved().hardCurrencyEarned += credits;
}

bool HasPayToTake()
{
    return !Saved().collectedRewards;
}

economy::ItemReference TakePay(const MissionPay& pay)
{
    Player& player = Player::Current();
    // What was caught in flight has been paid there.
    player.hardCurrencyWallet.Earn(pay.credits - Saved().hardCurrencyEarned, CurrencyEarnSource::Minigame);
    player.piggyBank.Earn(pay.credits);
    economy::Context().hardCurrencyEarned(CurrencyEarnSource::Minigame, pay.credits);
    Saved() = {};

    const auto boxes = player.inventory.ItemsOf(economy::ItemClass::LootBox);
    const auto latest =
        std::find_if(boxes.rbegin(), boxes.rend(), [&](const auto& box) { return box->itemId == pay.chest; });
    return latest == boxes.rend() ? nullptr : *latest;
}

} // namespace production
