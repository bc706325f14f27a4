#include "production/leaders/leader.h"

#include "core/save/hangar_models.h"
#include "economy/balance/balance_of.h"
#include "economy/game_context.h"
#include "economy/player/player.h"
#include "engine/base/log.h"
#include "production/leaders/analytics.h"
#include "production/leaders/skill_effects.h"

#include <algorithm>

namespace production {

using economy::WorkerBoostEffect;

const char* const SuperWorker::DefaultId = core::GameInfoModel::DefaultSuperWorkerId;

const std::shared_ptr<SuperWorker>& SuperWorker::DefaultWorker()
{
    static const auto worker = std::make_shared<SuperWorker>(SuperWorkerItemReference());
    return worker;
}

SuperWorker::SuperWorker(SuperWorkerItemReference saved)
    : model(std::move(saved)),
      balance(&BalanceAt(Level())),
      team(&economy::Leaders().GetTeam(balance->TeamId())),
      passives(*balance),
      boost(model, balance)
{
    if (!IsDefault() && !model.HasActiveSkills()) {
        SkillUpgradeInfoList skills;
        skills.Upgrade(MainActiveSkill(), 1);
        model.SetActiveSkills(skills);
    }
}

const economy::SuperWorkerBalance& SuperWorker::BalanceAt(int level) const
{
    const economy::SuperWorkerDatabase& leaders = economy::Leaders();
    if (const auto* row = leaders.GetBalance(Id(), level)) {
        return *row;
    }
    const auto* first = leaders.GetBalance(Id(), 0);
    if (!first) {
        throw std::out_of_range("there is no leader " + Id());
    }
    engine::Log::Error("[Leaders] {} can't have the level {}", Id(), level);
    return *leaders.GetBalance(Id(), std::clamp(level, 0, first->MaxLevel()));
}

economy::WorkAreaBoostFactors SuperWorker::BoostFactors() const
{
    economy::WorkAreaBoostFactors factors;
    if (!boost.BoostActive()) {
        return factors;
    }
    for (const SkillUpgradeInfo& skill : ActiveSkills().allSkills) {
        const std::optional<float> bonus = CurrentBonus(skill.id);
        if (!bonus) {
            continue;
        }
        const auto multiply = [&](float& factor, WorkerBoostEffect by) {
            factor *= Contains(skill.id, by) ? *bonus : 1;
        };
        multiply(factors.upgradeCost, WorkerBoostEffect::UpgradeCost);
        multiply(factors.tripTime, AffectTripTime);
        multiply(factors.loadSpeed, AffectLoadTime);
        multiply(factors.unloadSpeed, AffectUnloadTime);
        multiply(factors.production, WorkerBoostEffect::MultiplyOutput);
        factors.coinShower += skill.id == WorkerBoostEffect::SoftCurrencyGeneration ? *bonus : 0;
    }
    return factors;
}

bool SuperWorker::HasCards() const
{
    return Level() < balance->MaxLevel() && CurrentCardAmount() >= GoalCardAmount();
}

bool SuperWorker::CanUpgrade() const
{
    return HasCards() && economy::Player::Current().hardCurrencyWallet.CanSpend(balance->currencyUpgradeCost);
}

bool SuperWorker::Upgrade()
{
    economy::Player& player = economy::Player::Current();
    const int price = balance->currencyUpgradeCost;
    const int cards = balance->cardUpgradeCost;
    if (!CanUpgrade() || !player.hardCurrencyWallet.SpendSilent(price)) {
        return false;
    }
    player.piggyBank.EarnSilent(price);
    economy::Context().hardCurrencySpent(economy::HardCurrencySpentSource::LeaderUpgrade, price);
    model.SetLevel(Level() + 1);
    model.SetCurrentCardAmount(CurrentCardAmount() - cards);
    balance = &BalanceAt(Level());
    passives.Evaluate(*balance);
    OnUpgrade();
    return true;
}

const economy::ActiveAbilityInfo* SuperWorker::FindAbility(WorkerBoostEffect skill) const
{
    const auto found = std::ranges::find(balance->Actives(), skill, &economy::ActiveAbilityInfo::id);
    return found == balance->Actives().end() ? nullptr : &*found;
}

std::optional<float> SuperWorker::CurrentBonus(WorkerBoostEffect skill) const
{
    const int count = ActiveSkills().UpgradeCount(skill);
    const economy::ActiveAbilityInfo* ability = FindAbility(skill);
    if (count <= 0 || !ability || ability->upgradeBonuses.empty()) {
        return std::nullopt;
    }
    const int last = static_cast<int>(ability->upgradeBonuses.size()) - 1;
    return ability->GetUpgradeBonus(std::min(count, last));
}

std::optional<int> SuperWorker::SkillUpgradeCost(WorkerBoostEffect skill) const
{
    const economy::ActiveAbilityInfo* ability = FindAbility(skill);
    const int next = ActiveSkills().UpgradeCount(skill) + 1;
    if (!ability || next >= static_cast<int>(ability->upgradeCosts.size())) {
        return std::nullopt;
    }
    return ability->GetUpgradeCost(next);
}

bool SuperWorker::UpgradeSkill(WorkerBoostEffect skill, int amount)
{
    const std::optional<int> price = SkillUpgradeCost(skill);
    if (!price || !economy::Player::Current().skillCurrencyWallet.Spend(*price)) {
        return false;
    }
    SkillUpgradeInfoList skills = ActiveSkills();
    skills.Upgrade(skill, amount);
    model.SetActiveSkills(skills);
    Analytics::LeaderSkillUpgrade(Id(), skill, skills.UpgradeCount(skill), *price);
    OnSkillUpgrade(skill);
    return true;
}

} // namespace production
