#pragma once

#include "boosts/incidents/incident.h"
#include "economy/currency/currency.h"
#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "foundation/routine/coroutine_runner.h"

#include <map>
#include <memory>
#include <vector>

namespace boosts {

/// Lets incidents break out in the hangars that the player has left alone, one in each at most. They aren't
/// saved: who comes back later finds new ones.
class IncidentManager {
public:
    /// Begins once the session is complete.
    explicit IncidentManager(foundation::CoroutineRunner& runner);
    ~IncidentManager() { timer.Stop(); }

    engine::Event<const Incident&> OnBreakOut;
    /// It is over, and this has been paid.
    engine::Event<const Incident&, const economy::Currency&> OnSettled;

    using Incidents = std::map<core::HangarId, std::shared_ptr<Incident>>;
    const Incidents& Active() const { return active; }
    /// The one in that hangar, or none.
    std::shared_ptr<const Incident> Find(core::HangarId hangar) const;

    /// One tap on the incident there. The last one settles it and pays.
    void Help(core::HangarId hangar);
    /// It is forgotten, and nothing is paid.
    void CallOff(core::HangarId hangar) { active.erase(hangar); }

    /// The one from which the player learns about them. Opens work areas of the second hangar for it if need
    /// be.
    void StartFirstFire();
    /// Wherever, even on screen. False where that can't be.
    bool BreakOut(core::GameInfo& hangar, IncidentKind kind);
    /// One of any kind in every place where chance could put it.
    void BreakOutEverywhere();

    /// Looks once whether it is time for another one.
    void Evaluate();

private:
    std::vector<core::GameInfo*> Eligible() const;
    std::size_t MaximumCount() const;
    void BreakOut(const core::GameInfo& hangar, const IncidentKindSettings* kind, float score);
    void CatchUp();
    engine::Routine WatchOver();

    Incidents active;
    engine::RoutineHandle timer;
    engine::Subscriptions subscriptions;
};

} // namespace boosts
