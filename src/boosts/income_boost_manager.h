#pragma once

#include "boosts/income_boost.h"
#include "boosts/income_boost_calculator.h"
#include "core/save/game_session_model.h"
#include "engine/base/event.h"
#include "engine/scene/component.h"

#include <functional>
#include <string>
#include <vector>

namespace boosts {

/// The boosts that raise the income of every hangar for a time or for good. They run on while the game is
/// closed.
class IncomeBoostManager {
public:
    /// Ends what has run out at once, and from then on once a second, except while `isAdShowing`: nobody
    /// loses time of a boost to an ad.
    IncomeBoostManager(core::GameSessionModel& model, engine::Component& runner,
                       std::function<bool()> isAdShowing);

    /// In the order in which they were started.
    const core::RecordList<IncomeBoostActivation>& ActiveIncomeBoosts() const { return active; }
    /// The factor on all income.
    float TotalMultiplier() const { return totalMultiplier; }
    /// The factor of those that never run out.
    float LastingMultiplier() const;
    /// Their share in it, 0 when they don't run.
    float SpaceDogMultiplier() const { return spaceDogMultiplier; }
    float RouletteMultiplier() const { return rouletteMultiplier; }
    bool HasPermanentProductionBoost() const;
    /// Any that isn't permanent.
    bool HasTimedBoost() const;
    /// Zero without boosts.
    engine::TimeSpan GetMinimumDurationLeft() const;
    /// What the time between the dates is worth in seconds of plain income, with the boosts that have ended
    /// since, also while the game was closed.
    double GetBoostedSeconds(engine::DateTime from, engine::DateTime to) const;
    /// All time before the date has been counted: what ended by then leaves the save.
    void ForgetEnded(engine::DateTime before);

    /// Nobody works from the launch to the next mission: so long the clocks stand still, though not for ever,
    /// since a player may leave the game there.
    void Rest();
    void GoOn();

    bool ActivateGlobalBoost(const IncomeBoost& boost);
    void IncreaseBoostDuration(IncomeBoostActivation& boost, double seconds);
    void ClearBoost(const IncomeBoostActivation& boost);
    /// But for the permanent ones.
    void ClearAllBoosts();

    engine::Event<> OnBoostActivated;
    engine::Event<> OnBoostExpired;
    engine::Event<const std::string&> OnSpecificBoostActivated; // with the boost's id, before the general one
    engine::Event<const std::string&> OnSpecificBoostExpired;   // after the general one

private:
    engine::Routine EndWhatExpires(std::function<bool()> isAdShowing);
    void FollowClock();
    void RemoveExpired();
    void TellOfEnd(const std::string& id);
    void Refresh();
    float SumOf(std::string_view id) const;

    /// The active ones, and those that have ended but still count for time away.
    core::RecordList<IncomeBoostActivation>& saved;
    core::RecordList<IncomeBoostActivation> active;
    core::BoostClockModel& clock;
    bool isResting = false;
    float totalMultiplier = 1;
    float spaceDogMultiplier = 0;
    float rouletteMultiplier = 0;
};

} // namespace boosts
