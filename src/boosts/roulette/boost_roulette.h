#pragma once

#include "boosts/roulette/roulette_prize.h"
#include "boosts/roulette/roulette_settings.h"
#include "core/save/boost_models.h"
#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"

#include <optional>
#include <vector>

namespace boosts {

/// The wheel of fortune: a series of spins, then a rest. What is won leaves the wheel for the rest of the
/// series.
///
/// A prize stands in the save from the moment it is drawn until it is paid: when the player leaves the wheel
/// or, if the game ended before, at his next visit to a hangar. The wheel rests from its last draw on, so
/// that nobody gets new spins by ending the game.
class BoostRoulette : public engine::Trackable {
public:
    struct Slice {
        RouletteSlice record;
        RoulettePrize prize;
        int place = 0; ///< on the full wheel
    };

    BoostRoulette(core::IncomeBoostRouletteModel& model, engine::Component& runner);

    /// Paid for and drawn: the wheel may turn, and must come to rest on this slice.
    engine::Event<const Slice&> OnSpin;
    engine::Event<> OnCooldownStart;
    /// A new series of spins is ready.
    engine::Event<> OnCooldownEnd;

    bool OnCooldown() const { return isResting; }
    engine::DateTime CooldownEnd() const { return model.cooldownEndTime; }
    static double Cooldown(); // seconds

    int MaxSpins() const { return static_cast<int>(settings.spinSettings.size()); }
    int AvailableSpins() const { return isResting ? 0 : MaxSpins() - spins; }
    /// Of the next spin. What the player can't pay costs an ad.
    economy::Price SpinPrice() const;
    /// In their order around the wheel, with what they are worth now.
    const std::vector<Slice>& Slices() const { return slices; }
    /// What this series has brought so far.
    const std::vector<RoulettePrize>& Won() const { return won; }

    /// The player looks at it: the prizes follow his income.
    void Refresh();
    /// One at a time. Nothing happens when it isn't paid for.
    void Spin();
    /// A prize is drawn, and the wheel not yet at rest.
    bool IsTurning() const { return drawn.has_value(); }
    /// The wheel has come to rest.
    void EndSpin();
    /// Pays what was won; then the remaining spins are lost. Without a prize everything stays as it is.
    void Leave();

    /// Pays what was won before the game ended, unless the player sits at the wheel.
    void PayOwed();

    /// What a purchase keeps of the wheel.
    BoughtWheel WheelToBuy() const;
    /// The store has sold a spin of that wheel. False when nothing on it is known any more. The caller saves.
    bool SpinForPurchase(const BoughtWheel& bought);
    void ResetCooldown();

private:
    engine::Routine WatchCooldown();
    void BeginSeries();
    void BeginCooldown();
    std::optional<RoulettePrize> Evaluate(core::BoostRouletteRewardModel reward) const;
    void Draw();
    void DrawAndSave();
    void PayAll();

    core::IncomeBoostRouletteModel& model;
    std::size_t drawnBefore;   // unpaid prizes that the player had won when the game ended
    RouletteSettings settings; // a series is played to its end by those that it began with
    std::vector<Slice> slices;
    std::vector<int> gone; // places of what was won in this series
    std::vector<RoulettePrize> won;
    std::optional<Slice> drawn; // while the wheel turns
    int spins = 0;
    bool isResting = true;
    engine::Subscriptions subscriptions;
};

} // namespace boosts
