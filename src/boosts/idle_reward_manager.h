#pragma once

#include "core/game_info.h"
#include "core/save/hangar_models.h"
#include "core/types/hangar_id.h"
#include "economy/currency/wallet.h"
#include "engine/base/event.h"
#include "engine/base/ref.h"
#include "foundation/number/number.h"

#include <functional>
#include <vector>

namespace services {
class AdManager;
}

namespace boosts {

class IncomeBoostManager;

enum class IdleRewardSource { None, Ad, HardCurrency };

/// What the crews have earned while nobody looked, and what the choices make of it.
struct IdleRewardOffer {
    foundation::Number gain;
    core::CurrencyType currency = core::CurrencyType::Soft; // a season has its own
    float adMultiplier = 1;
    float currencyMultiplier = 1;
    double idleTime = 0;          // seconds, of the place that was left alone for longest
    bool isFromElsewhere = false; // the player was in the game meanwhile, at another place
};

/// Where the player chooses how to take a big reward.
class IIdleRewardPopup {
public:
    virtual ~IIdleRewardPopup() = default;
    /// From the opening on until the choice has paid.
    virtual bool IsPending() const = 0;
    /// A pending one shows the new offer. It may wait for a better moment.
    virtual void Open(const IdleRewardOffer& offer) = 0;
    /// Withdraws the offer. Nothing is chosen.
    virtual void Close() = 0;
};

/// Pays every hangar for the time in which it wasn't played: through the popup when one of them was left
/// alone for a while, else at once. What it is owed stands in the hangar's record until it is paid, so that
/// nothing gets lost when the game ends before the choice, and no hour is counted twice.
class IdleRewardManager : public engine::Trackable {
public:
    IdleRewardManager(services::AdManager& ads, IncomeBoostManager& boosts);

    /// When the player comes back to a hangar or opens the map. The hangar on screen has been stamped with
    /// the time at which he left it.
    void ShowIdleReward(core::HangarId currentHangar);
    /// The sums that will be paid for the last evaluation's hangars, with everything that adds to them.
    IdleRewardOffer Offer() const;
    /// Pays what is owed for the last evaluation's hangars, once. False when the price couldn't be paid.
    bool ApplyIdleReward(IdleRewardSource source, bool showParticles,
                         const economy::SourcePosition& from = {});
    /// Shows an ad, and pays for it if it was watched.
    void PrepareIdleRewardBoost(std::function<void()> callback);

    /// What waits for the player there, before any multiplier.
    foundation::Number EarnedSinceVisit(const core::GameInfo& hangar) const;
    /// What the player has bought for his time away.
    static float OfflineBoostMultiplier();
    /// Of the usual pace, at which the crews work without him.
    static float AwayShare();
    float IdleRewardAdMultiplier() const;
    float IdleRewardCurrencyMultiplier() const;
    static int IdleRewardCurrencyCost();

    /// The player has chosen at the popup: for how long he was away, and the choice's multiplier. An ad or a
    /// price may still come to nothing.
    engine::Event<IdleRewardSource, double, float> OnChoice;
    /// After each payment, also when the price couldn't be paid.
    engine::Event<> OnIdleRewardApplied;
    /// What came in is more than the hangar's rocket takes.
    engine::Event<core::HangarId> OnIdleObjectiveAdvancement;

    std::function<IIdleRewardPopup*()> popup = [] { return nullptr; };

private:
    /// The time since the hangar was last stamped, and what it has earned in it.
    core::OwedIdleReward CountAbsence(const core::GameInfo& hangar) const;
    std::vector<core::GameInfo*> HangarsBeside(core::HangarId hangar) const;
    /// Of every hangar in which somebody has been.
    std::vector<engine::DateTime> LastGameTimes() const;
    void Evaluate();
    void ForgetBoosts() const;
    void Pay(core::GameInfo& hangar, float multiplier, bool showParticles,
             const economy::SourcePosition& from);
    void AdvanceObjective(core::GameInfo& hangar, const foundation::Number& progress);

    IncomeBoostManager& boosts;
    services::AdManager& adManager;
    engine::Subscriptions subscriptions;
    std::vector<core::GameInfo*> unpaid; // the hangars of the last evaluation, until it is paid
    bool isSeason = false;               // whether they are the season's
    bool isPlayingAd = false;
    engine::DateTime silentReturn; // to a place that had earned nothing, so without a welcome
};

} // namespace boosts
