#include "boosts/rocket_reminder.h"

#include "boosts/production_rate.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/balance/balance_of.h"
#include "economy/player/player.h"
#include "economy/remote_settings.h"
#include "production/mission/hangar.h"
#include "production/mission/hangar_modifiers_manager.h"

#include <algorithm>
#include <functional>
#include <vector>

namespace boosts {

using foundation::Number;
using services::ReminderKind;
using services::ReminderWish;

namespace {

engine::TimeSpan TimeFor(const Number& missing, const Number& perSecond)
{
    constexpr engine::TimeSpan longest = engine::TimeSpan::FromDays(365);
    return missing > Number::Zero
               ? std::min(engine::TimeSpan::FromSeconds((missing / perSecond).ToDouble()), longest)
               : engine::TimeSpan::Zero;
}

Number PriceOfPayload(const core::GameInfo& hangar)
{
    return economy::BalanceOf(hangar.HangarId())
        .GetGameBalance(hangar.HangarId(), hangar.RealLevel())
        .GetUnlockCost(production::Hangar::Of(hangar).modifiersManager->Modifiers(),
                       core::Get<production::HangarModifiersManager>().Modifiers());
}

std::optional<ReminderWish> RocketOf(const core::GameInfo& hangar)
{
    const Number income = GetIdleRewardPerSecond(hangar);
    if (!hangar.HasVisitedHangar() || income == Number::Zero ||
        hangar.CurrentObjective()->state != core::ObjectiveStateEnum::RocketBuildObjectiveState) {
        return std::nullopt;
    }
    const core::RocketBuildObjective& rocket = *hangar.CurrentRocketBuildObjective();
    ReminderWish wish{ReminderKind::BuildFinished, TimeFor(rocket.goal - rocket.current, income),
                      hangar.HangarId()};
    if (rocket.state == core::RocketBuildObjectiveStateEnum::PayloadBuildObjectiveState) {
        // The same coins build the rocket and fill the wallet.
        const Number& coins =
            economy::Player::Current().GetHangarSoftCurrencyWallet(hangar.HangarId()).Current();
        wish.kind = ReminderKind::MissingPayload;
        wish.delay = std::max(wish.delay, TimeFor(PriceOfPayload(hangar) - coins, income));
    }
    // Later on, the crews earn nothing more until the player comes.
    const bool isReached =
        wish.delay.TotalSeconds() <= economy::RemoteSettings::IdleReward::IdleRewardCap.Value();
    return isReached ? std::optional(wish) : std::nullopt;
}

} // namespace

std::optional<ReminderWish> RemindOfRocket()
{
    if (!core::Tutorial().IsStepComplete(core::TutorialStepId::FirstPlanetProgress)) {
        return std::nullopt;
    }
    core::GameSession& session = *core::GameSession::Current();
    std::vector<core::HangarId> places(session.Model().availableHangars.begin(),
                                       session.Model().availableHangars.end());
    std::ranges::sort(places, std::greater());
    for (const core::HangarId place : places) {
        const core::GameInfo* hangar = session.Hangar(place);
        if (const auto rocket = hangar ? RocketOf(*hangar) : std::nullopt) {
            return rocket;
        }
    }
    return std::nullopt;
}

} // namespace boosts
