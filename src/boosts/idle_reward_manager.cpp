#include "boosts/idle_reward_manager.h"

#include "boosts/income_boost_manager.h"
#include "boosts/production_rate.h"
#include "core/save/game_save_file.h"
#include "core/save/game_session_model.h"
#include "core/save/persistence.h"
#include "core/session.h"
#include "economy/game_context.h"
#include "economy/openings.h"
#include "economy/player/player.h"
#include "economy/remote_settings.h"
#include "foundation/number/mathn.h"
#include "foundation/number/mathp.h"
#include "foundation/settings/tuning.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/mission/objective_manager.h"
#include "production/research/research_center.h"
#include "services/ads/ad_manager.h"

#include <algorithm>
#include <utility>

namespace boosts {

using engine::DateTime;
using foundation::Number;
using foundation::Mathn::IsApproximatelyZero;
using foundation::Mathp::SumMultipliers;
namespace Remote = economy::RemoteSettings::IdleReward;
namespace Settings = foundation::Settings::IdleRewardSettings;

namespace {

bool IsOnScreen(const core::GameInfo& hangar)
{
    const core::HangarSession* session = core::HangarSession::Current();
    return session && &session->Info() == &hangar;
}

bool IsHangarVisible()
{
    const core::HangarSession* session = core::HangarSession::Current();
    return session && session->Find<production::HangarCameraManager>() &&
           session->Get<production::HangarCameraManager>().RocketUICameraEnabled();
}

} // namespace

IdleRewardManager::IdleRewardManager(services::AdManager& ads, IncomeBoostManager& theBoosts)
    : boosts(theBoosts), adManager(ads)
{
    subscriptions += ads.OnAdStart.Subscribe([this] { isPlayingAd = true; });
    subscriptions += ads.OnAdFinish.Subscribe([this] { isPlayingAd = false; });
}

float IdleRewardManager::OfflineBoostMultiplier()
{
    float multiplier = 1;
    for (const auto& item : economy::Player::Current().inventory.ItemsOf(economy::ItemClass::OfflineBoost)) {
        if (const auto* known = economy::CatalogDatabase::Instance().FindItem(item->itemId)) {
            multiplier = SumMultipliers(multiplier, known->Get<economy::OfflineBoost>().multiplier);
        }
    }
    return multiplier;
}

float IdleRewardManager::AwayShare()
{
    return Remote::IdleRewardRatio.Value() * OfflineBoostMultiplier();
}

float IdleRewardManager::IdleRewardAdMultiplier() const
{
    return Remote::IdleRewardMultiplier.Value() +
           production::GlobalBonus(core::ResearchId::OfflineEfficiency);
}

float IdleRewardManager::IdleRewardCurrencyMultiplier() const
{
    return Remote::CurrencyMultiplier.Value() + production::GlobalBonus(core::ResearchId::OfflineEfficiency);
}

int IdleRewardManager::IdleRewardCurrencyCost()
{
    return Remote::CurrencyCost.Value();
}

// Those that are paid together: a seasonal hangar stands alone.
std::vector<core::GameInfo*> IdleRewardManager::HangarsBeside(core::HangarId hangar) const
{
    core::GameSession& session = *core::GameSession::Current();
    std::vector<core::HangarId> ids = session.Model().availableHangars;
    if (hangar.IsSeasonal()) {
        const auto seasonal = economy::Context().seasonHangar();
        ids = seasonal ? std::vector{*seasonal} : std::vector<core::HangarId>();
    }
    std::vector<core::GameInfo*> hangars;
    for (const core::HangarId id : ids) {
        if (core::GameInfo* info = session.Hangar(id)) {
            hangars.push_back(info);
        }
    }
    return hangars;
}

std::vector<DateTime> IdleRewardManager::LastGameTimes() const
{
    std::vector<DateTime> times;
    for (const core::GameInfo* hangar : HangarsBeside(core::HangarId::FirstHangar)) {
        times.push_back(hangar->LastGameTimeDateUtc());
    }
    // By its record: when the game has just started, the season isn't open yet. Nobody comes back to one that
    // he has finished.
    if (const auto save = core::Persistence::SaveFile()) {
        const core::CurrentSeasonEventModel& season = *save->model.seasonEventModel.current;
        for (const auto& hangar : save->model.GameInfoModels()) {
            if (hangar->hangarId == season.currentHangar && !season.isComplete) {
                times.push_back(hangar->lastGameTime);
            }
        }
    }
    // Nobody has been there yet, or only while the clock was ahead.
    std::erase_if(times, [now = engine::UtcNow()](const DateTime& time) {
        return time == DateTime::MinValue || time > now;
    });
    return times;
}

void IdleRewardManager::ShowIdleReward(core::HangarId currentHangar)
{
    if (!economy::IsOpen(economy::Opening::IdleRewards)) {
        if (const core::HangarSession* hangar = core::HangarSession::Current()) {
            hangar->Info().SetIdleRewardClaimed(true);
            hangar->Info().UpdateLastGameTime();
        }
        return;
    }
    unpaid = HangarsBeside(currentHangar);
    const bool wasSeason = std::exchange(isSeason, currentHangar.IsSeasonal());
    Evaluate();
    const IdleRewardOffer offer = Offer();

    IIdleRewardPopup* choice = popup();
    if (choice && choice->IsPending() && wasSeason != isSeason) {
        choice->Close(); // it was for other hangars, and is made again there
    }
    if (choice && offer.idleTime > Remote::IdleRewardFrequency.Value() && !IsApproximatelyZero(offer.gain)) {
        choice->Open(offer);
    } else {
        if (offer.idleTime > Remote::IdleRewardFrequency.Value()) {
            silentReturn = engine::UtcNow();
        }
        const bool isLong = std::ranges::any_of(unpaid, [](const core::GameInfo* hangar) {
            return IsOnScreen(*hangar) &&
                   hangar->Model().owedIdleReward->seconds > Settings::MinimumResumeTime;
        });
        ApplyIdleReward(IdleRewardSource::None, !isPlayingAd && IsHangarVisible() && isLong);
    }
}

IdleRewardOffer IdleRewardManager::Offer() const
{
    Number total;
    double away = 0;
    bool hasPlayed = false;
    for (const core::GameInfo* hangar : unpaid) {
        const core::OwedIdleReward& owed = *hangar->Model().owedIdleReward;
        total += owed.reward;
        away = std::max(away, owed.seconds);
        hasPlayed |= hangar->LastGameTimeDateUtc() != DateTime::MinValue &&
                     owed.seconds <= Remote::IdleRewardFrequency.Value();
    }
    const auto isRecent = [](const DateTime& time) {
        const double since = (engine::UtcNow() - time).TotalSeconds();
        return since >= 0 && since <= Remote::IdleRewardFrequency.Value(); // or the clock was ahead
    };
    const core::HangarId season(core::HangarId::SeasonalPlanet, 0);
    for (const core::GameInfo* other : HangarsBeside(isSeason ? core::HangarId::FirstHangar : season)) {
        hasPlayed |= isRecent(other->LastGameTimeDateUtc()) && !isRecent(silentReturn);
    }
    const float offline = OfflineBoostMultiplier();
    return {.gain = total * offline,
            .currency = isSeason ? core::CurrencyType::SeasonSoft : core::CurrencyType::Soft,
            .adMultiplier = SumMultipliers(IdleRewardAdMultiplier(), offline) / offline,
            .currencyMultiplier = SumMultipliers(IdleRewardCurrencyMultiplier(), offline) / offline,
            .idleTime = away,
            .isFromElsewhere = hasPlayed};
}

core::OwedIdleReward IdleRewardManager::CountAbsence(const core::GameInfo& hangar) const
{
    const DateTime last = hangar.LastGameTimeDateUtc();
    if (last == DateTime::MinValue) {
        return {}; // nobody has been there yet
    }
    const auto& owed = hangar.Model().owedIdleReward;
    // A device's clock may have been set back.
    const double most = std::max(0.0, Remote::IdleRewardCap.Value() - (owed ? owed->seconds : 0));
    const double idleTime = std::clamp((engine::UtcNow() - last).TotalSeconds(), 0.0, most);
    return {.seconds = idleTime,
            .reward =
                GetIdleRewardPerSecond(hangar) * boosts.GetBoostedSeconds(last, last.AddSeconds(idleTime))};
}

Number IdleRewardManager::EarnedSinceVisit(const core::GameInfo& hangar) const
{
    const auto& owed = hangar.Model().owedIdleReward;
    return CountAbsence(hangar).reward + (owed ? owed->reward : Number::Zero);
}

// Adds the time since the hangars were last stamped, and stamps them.
void IdleRewardManager::Evaluate()
{
    for (core::GameInfo* hangar : unpaid) {
        const core::OwedIdleReward absence = CountAbsence(*hangar);
        auto& record = hangar->Model().owedIdleReward;
        core::OwedIdleReward& owed = record ? *record : record.emplace();
        hangar->SetIdleRewardClaimed(false);
        owed.seconds += absence.seconds;
        owed.reward += absence.reward;
        if (hangar->LastGameTimeDateUtc() != DateTime::MinValue) {
            hangar->UpdateLastGameTime();
        }
    }
    ForgetBoosts();
}

void IdleRewardManager::ForgetBoosts() const
{
    DateTime counted = engine::UtcNow();
    for (const DateTime last : LastGameTimes()) {
        counted = std::min(counted, last);
    }
    boosts.ForgetEnded(counted);
}

bool IdleRewardManager::ApplyIdleReward(IdleRewardSource source, bool showParticles,
                                        const economy::SourcePosition& from)
{
    float multiplier = 1;
    if (source == IdleRewardSource::Ad) {
        multiplier = IdleRewardAdMultiplier();
    } else if (source == IdleRewardSource::HardCurrency) {
        multiplier = IdleRewardCurrencyMultiplier();
        if (unpaid.empty() ||
            !economy::Player::Current().hardCurrencyWallet.Spend(IdleRewardCurrencyCost())) {
            OnIdleRewardApplied();
            return false;
        }
    }
    multiplier = SumMultipliers(multiplier, OfflineBoostMultiplier());
    for (core::GameInfo* hangar : std::exchange(unpaid, {})) {
        Pay(*hangar, multiplier, showParticles && IsOnScreen(*hangar), from);
    }
    OnIdleRewardApplied();
    return true;
}

void IdleRewardManager::Pay(core::GameInfo& hangar, float multiplier, bool showParticles,
                            const economy::SourcePosition& from)
{
    const auto owed = std::exchange(hangar.Model().owedIdleReward, std::nullopt);
    hangar.SetIdleRewardClaimed(true);
    const Number amount = owed ? owed->reward * multiplier : Number::Zero;
    if (!IsApproximatelyZero(amount)) {
        economy::NumberWallet& wallet =
            economy::Player::Current().GetHangarSoftCurrencyWallet(hangar.HangarId());
        const core::HangarSession* session = core::HangarSession::Current();
        production::ObjectiveManager* const objectives =
            session ? session->Find<production::ObjectiveManager>() : nullptr;
        // It counts for the hangar that has earned it, not for the one on screen.
        const bool tracked = objectives && std::exchange(objectives->trackProgress, false);
        if (showParticles) {
            wallet.Earn(amount, economy::CurrencyEarnSource::IdleReward, from);
        } else {
            wallet.EarnSilent(amount, economy::CurrencyEarnSource::IdleReward);
        }
        if (objectives) {
            objectives->trackProgress = tracked;
        }
        AdvanceObjective(hangar, amount);
    }
}

void IdleRewardManager::AdvanceObjective(core::GameInfo& hangar, const Number& progress)
{
    if (hangar.CurrentObjective()->state != core::ObjectiveStateEnum::RocketBuildObjectiveState ||
        !hangar.HasVisitedHangar() || hangar.HangarId().IsSeasonal()) {
        return; // a season counts floors, not money
    }
    const auto advance = [&](production::ObjectiveManager& objectives) {
        const Number excess = objectives.RocketBuild().current + progress - objectives.RocketBuild().goal;
        objectives.ForceUpdateProgress(progress);
        if (excess > Number::Zero) {
            hangar.hasAdvancedObjectiveIdle = true;
            OnIdleObjectiveAdvancement(hangar.HangarId());
        }
    };
    if (!IsOnScreen(hangar)) {
        production::ObjectiveManager objectives(hangar);
        objectives.Initialize();
        objectives.StartProgress();
        advance(objectives);
    } else if (core::Find<production::ObjectiveManager>()) {
        advance(core::Get<production::ObjectiveManager>());
    }
}

void IdleRewardManager::PrepareIdleRewardBoost(std::function<void()> callback)
{
    adManager.ShowRewardedAd(
        services::AdType::Rewarded, "IdleReward", [self = engine::Ref(this), callback = std::move(callback)] {
            if (!self) {
                return; // another game has begun; it finds the reward still owed
            }
            economy::Player::Current().EarnAdCurrency(
                foundation::Settings::AdCurrencySettings::CurrencyEarnPerAd, economy::AdSource::IdleReward);
            self->ApplyIdleReward(IdleRewardSource::Ad, true);
            callback();
        });
}

} // namespace boosts
