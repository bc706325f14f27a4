#pragma once

#include "economy/leaders/leader_balance.h"
#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "production/leaders/leader_record.h"

namespace production {

/// The boost that the player triggers by hand: the leader's active skills work for a while, then he needs a
/// rest. It goes on while the player is elsewhere, since its end is a date that is saved.
class SuperWorkerBoostManager {
public:
    SuperWorkerBoostManager(SuperWorkerItemReference& saved, const economy::SuperWorkerBalance*& atLevel)
        : model(saved), balance(atLevel)
    {
    }
    ~SuperWorkerBoostManager()
    {
        boost.Stop();
        cooldown.Stop();
    }

    engine::Event<> OnBoostTriggered; // by the player
    engine::Event<> OnBoostStart;     // also when his hangar is entered while it runs
    engine::Event<> OnBoostEnd;
    engine::Event<> OnCooldownStart;
    engine::Event<> OnCooldownEnd;

    /// How long it works at a level. A newcomer's first one ends sooner.
    static float DurationAt(const economy::SuperWorkerBalance& level);
    float Duration() const { return DurationAt(*balance); }
    bool BoostActive() const;
    bool BoostAvailable() const;
    engine::DateTime BoostEndTime() const { return model.BoostEndTime(); }
    engine::DateTime CooldownEndTime() const { return model.CooldownEndTime(); }

    /// Does nothing before the cooldown has passed.
    void TriggerBoost();
    void SetRemainingDuration(float seconds);
    void ResetCooldown();
    /// Nobody works: what is left of the boost waits until he begins in a hangar again.
    void Rest();
    /// The hangar that he leads has been entered, or its next mission begins.
    void OnStartInSpaceCenter();

private:
    void SetEnd(engine::DateTime end);
    void EvaluateBoost();
    engine::Routine RunBoost();
    engine::Routine RunCooldown();

    SuperWorkerItemReference& model;
    const economy::SuperWorkerBalance*& balance;
    engine::RoutineHandle boost;
    engine::RoutineHandle cooldown;
};

} // namespace production
