#include "boosts/gifts/gift_manager.h"

#include "boosts/actors/instant_boost_manager.h"
#include "boosts/gifts/gift_bringer.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/remote_settings.h"
#include "economy/tables/database_assets.h"
#include "engine/scene/now.h"
#include "foundation/random/random_provider.h"
#include "services/play_statistics.h"

#include <algorithm>

namespace boosts {

using core::CurrencyType;
using core::RandomRewardAction;
namespace Remote = economy::RemoteSettings::RandomRewards;

void GiftManager::OnCreate()
{
    model = &core::GameSession::Current()->Model().randomRewards;
    BeginPause(Remote::StartDelay.Value());
    subscriptions += OnRefuse.Subscribe([this] { Refuse(); });
    subscriptions += core::Get<InstantBoostManager>().OnRefuse.Subscribe([this] { Refuse(); });
}

bool GiftManager::IsWelcome() const
{
    return !locks.IsHeld() &&
           core::Tutorial().IsStepComplete(core::TutorialStepId::NewPlatformTutorialStep) &&
           ActorVisits::IsWelcome();
}

Actor* GiftManager::Send()
{
    if (engine::Object* place = ufoPlace()) {
        return &PrizeUfo::Make(*place);
    }
    return &PrizeCrane::Make(VisitSeconds());
}

double GiftManager::VisitSeconds() const
{
    return Remote::InteractionDuration.Value();
}

// Who takes one gift after the other has to wait longer and longer, if the settings say so.
double GiftManager::PauseSeconds(bool) const
{
    const engine::TimeSpan sinceLast = engine::TimeSince(model->lastRewardedTimeUtc);
    if (sinceLast.TotalSeconds() >= static_cast<double>(Remote::IdleTimeReset.Value())) {
        model->fatigue = 0;
    }
    const float base = Remote::BaseCooldown.Value();
    const auto tooMany = static_cast<float>(std::max(0, model->fatigue - Remote::MaxAds.Value()));
    const float longer = base + Remote::CooldownIncrease.Value() * tooMany;
    const float longest = Remote::MaxCooldown.Value(); // 0 for no end
    return std::max(base, longest > 0 ? std::min(longer, longest) : longer);
}

bool GiftManager::IsNextFree() const
{
    if (core::Get<InstantBoostManager>().ActiveBoost()) {
        return false;
    }
    return Remote::FreeCollectCount.Value() > static_cast<float>(model->totalRewardedCount) ||
           foundation::RandomProvider::Instance().Value() < Remote::FreeChance.Value();
}

Gift GiftManager::Draw() const
{
    const bool isFree = IsNextFree();
    const GiftTable::Row& row =
        economy::JsonDatabase<GiftTable>().Draw(isFree ? core::PrizeTier::Low : model->prizeTier);
    const int amount = foundation::RandomProvider::Instance().Range(row.rewardMin, row.rewardMax + 1);
    economy::Currency plain(amount, CurrencyType::Hard);
    foundation::Number bonus;
    if (row.rewardType == GiftType::SoftCurrency) {
        const core::HangarSession* hangar = core::HangarSession::Current();
        const bool isSeason = hangar && hangar->Info().HangarId().IsSeasonal();
        const float seconds = static_cast<float>(amount) * Remote::PrizeMultiplier.Value() *
                              economy::RemoteSettings::IdleReward::IdleRewardRatio.Value();
        plain = economy::Currency(foundation::Number(seconds),
                                  isSeason ? CurrencyType::SeasonSoft : CurrencyType::Soft)
                    .AsPrize();
        if (core::Get<InstantBoostManager>().ActiveBoost()) {
            bonus = plain.value * static_cast<double>(Remote::SpaceDogMultiplier.Value());
        }
    }
    return {row.rewardType, model->prizeTier, isFree, plain, {plain.value + bonus, plain.type}};
}

void GiftManager::Give(const Gift& gift)
{
    gift.reward.Earn(economy::CurrencyEarnSource::RandomEventReward);
    ++model->iteration;
    ++model->totalRewardedCount;
    model->lastRewardedTimeUtc = engine::UtcNow();
    ++model->fatigue;
    CountStreak(RandomRewardAction::Watch);
}

void GiftManager::Refuse()
{
    ++model->iteration;
    CountStreak(RandomRewardAction::Dismiss);
    core::Get<services::PlayStatistics>().DismissAd();
}

void GiftManager::CountStreak(RandomRewardAction action)
{
    if (action != model->lastAction) {
        model->lastAction = action;
        model->streak = 0;
    }
    const GiftTiers::Change* change = economy::JsonDatabase<GiftTiers>().Find(model->prizeTier, action);
    if (change && model->streak >= change->requiredStreak) {
        model->streak = 0;
        model->prizeTier = change->targetTier;
    } else {
        ++model->streak;
    }
}

} // namespace boosts
