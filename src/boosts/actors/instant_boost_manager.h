#pragma once

#include "boosts/actors/actor_visits.h"
#include "core/save/boost_models.h"

namespace boosts {

class IncomeBoostManager;

/// Lets the space dog come by. Whoever takes what he brings earns many times as much for a short while.
class InstantBoostManager : public ActorVisits {
public:
    void OnCreate() override;

    /// Starts the boost, or lets a running one last as long as a new one.
    void ApplyBoost();
    /// The running boost; none while there is none.
    core::IncomeBoostActivation* ActiveBoost() const;

    // What he brings; research makes it more.
    double Duration() const; // seconds
    float Multiplier() const;
    /// The first one is a present.
    bool IsFree() const { return model->totalInteractionCount == 0; }

protected:
    bool IsWelcome() const override;
    Actor* Send() override;
    double VisitSeconds() const override;
    double PauseSeconds(bool claimed) const override;

private:
    void StartBoost(double seconds);
    void GiveBackTime();

    core::InstantBoostModel* model = nullptr;
    double leftBeforeAd = 0; // seconds of the boost
};

} // namespace boosts
