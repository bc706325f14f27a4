#include "production/crews/work_area_boost.h"

#include "production/leaders/leader.h"
#include "production/leaders/skill_effects.h"

#include <algorithm>
#include <utility>

namespace production {

using economy::WorkerBoostEffect;

void WorkAreaBoost::Follow(std::shared_ptr<SuperWorker> leader)
{
    subscriptions.Clear();
    superWorker = std::move(leader);
    SuperWorkerBoostManager& boost = superWorker->BoostManager();
    subscriptions += boost.OnBoostStart.Subscribe([this] { Evaluate(); });
    subscriptions += boost.OnBoostEnd.Subscribe([this] { Evaluate(); });
    subscriptions += superWorker->OnSkillUpgrade.Subscribe([this](WorkerBoostEffect) {
        if (IsAnyActive()) {
            Evaluate();
        }
    });
    Evaluate();
}

void WorkAreaBoost::Evaluate()
{
    active.clear();
    factors = superWorker->BoostFactors();
    if (superWorker->BoostManager().BoostActive()) {
        for (const SkillUpgradeInfo& skill : superWorker->ActiveSkills().allSkills) {
            if (const auto bonus = superWorker->CurrentBonus(skill.id)) {
                active.push_back({skill.id, *bonus});
            }
        }
    }
    OnModifiersChange(IsAnyActive());
}

bool WorkAreaBoost::IsBoostActive(WorkerBoostEffect effects) const
{
    return std::ranges::any_of(active,
                               [=](const ActiveSkill& skill) { return Contains(skill.effect, effects); });
}

bool WorkAreaBoost::IsAnyActiveAffectingTotalProduction() const
{
    return IsBoostActive(AffectTripTime | AffectLoadTime | AffectUnloadTime |
                         WorkerBoostEffect::MultiplyOutput);
}

bool WorkAreaBoost::IsAnyWorkBoostActive() const
{
    return IsBoostActive(AffectLoadTime | AffectUnloadTime);
}

bool WorkAreaBoost::IsAnyMoveSpeedBoostActive() const
{
    return IsBoostActive(AffectTripTime);
}

float WorkAreaBoost::Strength(WorkerBoostEffect effect) const
{
    const auto found = std::ranges::find(active, effect, &ActiveSkill::effect);
    return found == active.end() ? 0 : found->bonus;
}

} // namespace production
