#include "boosts/roulette/boost_roulette.h"

#include "boosts/analytics.h"
#include "core/session.h"
#include "economy/player/player.h"
#include "economy/remote_settings.h"
#include "engine/base/log.h"
#include "foundation/data/enum.h"
#include "foundation/random/random_provider.h"
#include "foundation/settings/tuning.h"
#include "production/mission/mission_end.h"
#include "production/mission/mission_events.h"
#include "production/research/research_center.h"
#include "services/ads/ad_manager.h"

#include <algorithm>
#include <utility>

namespace boosts {

using economy::PriceType;

BoostRoulette::BoostRoulette(core::IncomeBoostRouletteModel& itsModel, engine::Component& runner)
    : model(itsModel), drawnBefore(itsModel.pendingRewards.size())
{
    subscriptions += core::Get<production::MissionEvents>().OnMissionStart.Subscribe([this] {
        if (!production::HasPayToTake()) { // else once the player has taken that
            PayOwed();
        }
    });
    runner.Start(WatchCooldown());
}

double BoostRoulette::Cooldown()
{
    return economy::RemoteSettings::BoostRoulette::Cooldown.Value();
}

// The date decides, however fast the game runs and whatever was slept through.
engine::Routine BoostRoulette::WatchCooldown()
{
    for (;;) {
        const auto left = engine::TimeUntil(model.cooldownEndTime, engine::TimeSpan::FromSeconds(Cooldown()));
        if (isResting && left <= engine::TimeSpan::Zero) {
            BeginSeries();
        }
        co_await engine::Seconds{1};
    }
}

void BoostRoulette::BeginSeries()
{
    settings = CurrentRouletteSettings();
    spins = 0;
    gone.clear();
    slices.clear(); // until somebody looks
    isResting = false;
    OnCooldownEnd();
}

void BoostRoulette::BeginCooldown()
{
    isResting = true;
    OnCooldownStart();
}

std::optional<RoulettePrize> BoostRoulette::Evaluate(core::BoostRouletteRewardModel reward) const
{
    if (reward.multiplier.value > 0) {
        reward.multiplier.value += static_cast<int>(production::GlobalBonus(core::ResearchId::HighTorque));
    }
    return ToPrize(reward);
}

void BoostRoulette::Refresh()
{
    if (drawn || isResting) {
        return; // a resting wheel stays as it was left
    }
    slices.clear();
    const std::vector<RouletteSlice>& records = settings.SlicesAfter(spins);
    for (int place = 0; place < static_cast<int>(records.size()); ++place) {
        const auto prize = Evaluate(records[place].reward);
        if (prize && std::ranges::count(gone, place) == 0) {
            slices.push_back({records[place], *prize, place});
        }
    }
}

economy::Price BoostRoulette::SpinPrice() const
{
    if (AvailableSpins() == 0) {
        return {};
    }
    const economy::Price& price = settings.spinSettings[spins];
    const bool isTooMuch =
        price.type == PriceType::Currency && !economy::Reward(price.currency).CurrencyReward().CanSpend();
    return isTooMuch ? economy::Price{.type = PriceType::Ad, .currency = {}} : price;
}

void BoostRoulette::Spin()
{
    if (drawn || AvailableSpins() == 0) {
        return;
    }
    const economy::Price price = SpinPrice();
    switch (price.type) {
    case PriceType::Free:
        DrawAndSave();
        break;
    case PriceType::Currency:
        if (economy::Reward(price.currency).CurrencyReward().Spend()) {
            DrawAndSave();
        }
        break;
    case PriceType::Ad:
        core::Get<services::AdManager>().ShowRewardedAd(
            services::AdType::Rewarded, std::string(foundation::EnumName(economy::AdSource::IncomeBoost)),
            [self = engine::Ref(this), asked = spins] {
                if (self && !self->drawn && self->AvailableSpins() > 0 && self->spins == asked) {
                    self->DrawAndSave();
                }
            });
        break;
    case PriceType::IAP:
        break; // the store calls SpinForPurchase
    }
}

void BoostRoulette::Draw()
{
    if (slices.empty()) {
        Refresh();
    }
    drawn = foundation::RandomUtils::WeightedRandom(
        slices, [](const Slice& slice) { return slice.record.baseSpinChance; });
    ++spins;
    ++model.totalSpins;
    model.pendingRewards.push_back(drawn->record.reward);
    model.cooldownEndTime = engine::UtcNow().AddSeconds(Cooldown());
    economy::Player::Current().EarnAdCurrency(foundation::Settings::AdCurrencySettings::CurrencyEarnPerAd,
                                              economy::AdSource::IncomeBoost);
    OnSpin(*drawn);
}

void BoostRoulette::DrawAndSave()
{
    Draw();
    core::GameSession::Current()->Save();
}

void BoostRoulette::EndSpin()
{
    const auto ended = std::exchange(drawn, std::nullopt);
    if (!ended) {
        return;
    }
    Analytics::IncomeAdBoostVariant(ended->record.sliceId, KindOf(ended->prize), spins, MaxSpins());
    Stack(won, ended->prize);
    gone.push_back(ended->place);
    Refresh();
    if (AvailableSpins() == 0) {
        BeginCooldown();
    }
}

void BoostRoulette::Leave()
{
    EndSpin();
    if (won.empty()) {
        return;
    }
    model.cooldownEndTime = engine::UtcNow().AddSeconds(Cooldown());
    if (!isResting) {
        BeginCooldown();
    }
    PayAll();
}

void BoostRoulette::PayOwed()
{
    if (won.empty() && !drawn) {
        PayAll();
    }
}

void BoostRoulette::PayAll()
{
    auto owed = std::exchange(model.pendingRewards, {});
    if (owed.empty()) {
        return;
    }
    auto prizes = std::exchange(won, {});
    owed.resize(std::exchange(drawnBefore, 0)); // what this visit has drawn is among the prizes already
    for (const core::BoostRouletteRewardModel& reward : owed) {
        if (const auto prize = Evaluate(reward)) {
            Stack(prizes, *prize);
        } else {
            engine::Log::Error("[Roulette] A saved prize is unknown and can't be paid");
        }
    }
    for (const RoulettePrize& prize : prizes) {
        Pay(prize);
    }
    core::GameSession::Current()->Save();
}

BoughtWheel BoostRoulette::WheelToBuy() const
{
    BoughtWheel wheel;
    for (const Slice& slice : slices) {
        wheel.activeBalance.push_back(slice.record);
    }
    return wheel;
}

bool BoostRoulette::SpinForPurchase(const BoughtWheel& bought)
{
    const std::vector<RouletteSlice>& wheel = bought.activeBalance;
    if (drawn) {
        EndSpin();
    }
    const bool isSame =
        !isResting && std::ranges::equal(
                          slices, wheel, {}, [](const Slice& slice) { return slice.record.sliceId; },
                          &RouletteSlice::sliceId);
    if (!isSame) {
        settings.presets = {{wheel}};
        settings.spinSettings = {economy::Price{.type = PriceType::IAP, .currency = {}}};
        spins = 0;
        gone.clear();
        isResting = false;
        Refresh();
    }
    if (slices.empty()) {
        BeginCooldown();
        return false;
    }
    Draw();
    return true;
}

void BoostRoulette::ResetCooldown()
{
    model.cooldownEndTime = engine::UtcNow();
    if (!drawn && won.empty()) {
        BeginSeries();
    }
}

} // namespace boosts
