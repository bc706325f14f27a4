#include "production/research/research_set.h"

#include "core/session.h"
#include "economy/game_context.h"

#include <algorithm>

namespace production {

using core::CurrencyType;
using core::ResearchId;
using economy::HangarModifiers;

namespace {

struct Effect {
    ResearchId id;
    float HangarModifiers::*modifier;
    float sign; // -1 where less is better
};

constexpr Effect Effects[] = {
    {ResearchId::Teamwork, &HangarModifiers::platformUpgradeCost, -1},
    {ResearchId::Logistics, &HangarModifiers::delivererUpgradeCost, -1},
    {ResearchId::WorkSync, &HangarModifiers::elevatorUpgradeCost, -1},
    {ResearchId::BetterTools, &HangarModifiers::platformProduction, 1},
    {ResearchId::SprintSessions, &HangarModifiers::delivererProduction, 1},
    {ResearchId::WeightCapacity, &HangarModifiers::elevatorProduction, 1},
    {ResearchId::ProjectOptimization, &HangarModifiers::overallUpgradeCost, -1},
    {ResearchId::CrunchHours, &HangarModifiers::overallProduction, 1},
    {ResearchId::CheaperMaterials, &HangarModifiers::payloadCost, -1},
    {ResearchId::Sponsoring, &HangarModifiers::buildGoal, -1},
    {ResearchId::Sponsoring, &HangarModifiers::fuelGoal, -1},
};

} // namespace

ResearchSet::ResearchSet(core::ResearchListModel& saved, core::HangarId itsHangar)
    : model(saved), hangar(itsHangar)
{
    Refresh();
    Evaluate();
}

void ResearchSet::Refresh()
{
    const auto type =
        hangar == core::HangarId::Invalid ? core::ResearchType::Global : core::ResearchType::Local;
    std::vector<core::ResearchUnlock> unlocks;
    for (const ResearchRow& row : ResearchTable::Instance().researches) {
        if (row.researchType == type) {
            unlocks.push_back({row.id, row.unlockAt});
        }
    }
    model.LoadResearches(unlocks, core::GameSession::Current()->HighestHangar());
    for (const auto& saved : model.researches) {
        // What the game no longer has stays in the save, without effect.
        const ResearchRow* row = ResearchTable::Instance().Find(saved->researchId);
        const bool isKnown =
            std::ranges::find(researches, saved->researchId, &Research::Id) != researches.end();
        if (row && row->researchType == type && !isKnown) {
            researches.emplace_back(saved, *row, hangar);
        }
    }
}

float ResearchSet::BonusOf(ResearchId id) const
{
    const auto found = std::ranges::find(researches, id, &Research::Id);
    return found == researches.end() ? 0 : found->Bonus();
}

bool ResearchSet::Upgrade(ResearchId id)
{
    const auto found = std::ranges::find(researches, id, &Research::Id);
    if (found == researches.end() || !found->CanUpgrade()) {
        return false;
    }
    const economy::Currency price = found->Price();
    if (!price.Spend()) {
        return false;
    }
    ++found->model->currentResearchAmount;
    if (price.type == CurrencyType::Hard) {
        economy::Context().hardCurrencySpent(economy::HardCurrencySpentSource::Research, price.IntValue());
    }
    Evaluate();
    OnUpgrade(*found);
    return true;
}

void ResearchSet::Evaluate()
{
    HangarModifiers to;
    for (const Effect& effect : Effects) {
        to.*effect.modifier += effect.sign * BonusOf(effect.id);
    }
    Change(to);
}

} // namespace production
