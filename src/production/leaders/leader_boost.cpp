#include "production/leaders/leader_boost.h"

#include "core/tutorial_progress.h"
#include "engine/scene/now.h"
#include "engine/scene/world.h"

#include <algorithm>

namespace production {

using engine::DateTime;
using engine::Routine;
using engine::TimeSpan;

namespace {

// Looks at the calendar every second, since the player may have been away. Ends early when the clock is set
// back.
Routine WaitUntil(DateTime end)
{
    DateTime before = engine::UtcNow();
    for (DateTime now = before; before <= now && now < end; now = engine::UtcNow()) {
        before = now;
        co_await engine::Seconds{std::min((end - now).TotalSeconds(), 1.0)};
    }
}

} // namespace

float SuperWorkerBoostManager::DurationAt(const economy::SuperWorkerBalance& level)
{
    constexpr float firstTime = 15; // whoever he is: there is more to see
    return core::Tutorial().InProgress(core::TutorialStepId::NewLeaderUnlocked) ? firstTime
                                                                                : level.abilityDuration;
}

bool SuperWorkerBoostManager::BoostActive() const
{
    return BoostEndTime() > engine::UtcNow();
}

bool SuperWorkerBoostManager::BoostAvailable() const
{
    return CooldownEndTime() < engine::UtcNow();
}

void SuperWorkerBoostManager::TriggerBoost()
{
    if (BoostAvailable()) {
        SetEnd(engine::UtcNow().AddSeconds(balance->abilityDuration));
        OnBoostTriggered();
        EvaluateBoost();
    }
}

void SuperWorkerBoostManager::SetRemainingDuration(float seconds)
{
    SetEnd(engine::UtcNow().AddSeconds(seconds));
    EvaluateBoost();
}

void SuperWorkerBoostManager::SetEnd(DateTime end)
{
    model.SetBoostEndTime(end);
    model.SetCooldownEndTime(end.AddSeconds(balance->abilityCooldown));
    model.SetRestTime({});
}

void SuperWorkerBoostManager::Rest()
{
    if (BoostActive()) {
        boost.Stop();
        model.SetRestTime(engine::UtcNow());
    }
}

void SuperWorkerBoostManager::ResetCooldown()
{
    cooldown.Stop();
    model.SetCooldownEndTime(engine::UtcNow() - TimeSpan(1));
    OnCooldownEnd();
}

void SuperWorkerBoostManager::OnStartInSpaceCenter()
{
    if (model.IsDefault()) {
        return;
    }
    if (const DateTime since = model.RestTime(); since > DateTime()) {
        SetEnd(engine::UtcNow() + (BoostEndTime() - since));
    }
    // A clock that was set back must not keep the boost, or his rest, for days.
    const DateTime latestEnd = engine::UtcNow().AddSeconds(balance->abilityDuration);
    if (BoostEndTime() > latestEnd) {
        model.SetBoostEndTime(latestEnd);
    }
    const DateTime latestRest = latestEnd.AddSeconds(balance->abilityCooldown);
    if (CooldownEndTime() > latestRest) {
        model.SetCooldownEndTime(latestRest);
    }
    EvaluateBoost();
}

void SuperWorkerBoostManager::EvaluateBoost()
{
    engine::Scheduler& routines = engine::World::Current().Routines();
    boost.Stop();
    cooldown.Stop();
    if (BoostActive()) {
        boost = routines.Start(nullptr, RunBoost());
    } else {
        cooldown = routines.Start(nullptr, RunCooldown());
    }
}

Routine SuperWorkerBoostManager::RunBoost()
{
    OnBoostStart();
    co_await WaitUntil(BoostEndTime());
    if (BoostActive()) {
        OnStartInSpaceCenter();
        co_return;
    }
    OnBoostEnd();
    EvaluateBoost();
}

Routine SuperWorkerBoostManager::RunCooldown()
{
    OnCooldownStart();
    co_await WaitUntil(CooldownEndTime());
    if (CooldownEndTime() > engine::UtcNow()) {
        OnStartInSpaceCenter();
        co_return;
    }
    // Rested, he keeps no date that a clock which is set back could bring to life.
    model.SetBoostEndTime({});
    model.SetCooldownEndTime({});
    OnCooldownEnd();
}

} // namespace production
