#include "production/leaders/leader_view.h"

#include "economy/balance/balance_of.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace production {

SuperWorkerView::SuperWorkerView(const SuperWorkerManager& from, std::string leaderId)
    : manager(&from), id(std::move(leaderId)), item(&economy::CatalogDatabase::Instance().GetCatalogItem(id))
{
}

std::string SuperWorkerView::Name() const
{
    return item->LocalizedName();
}

const economy::SuperWorkerBalance& SuperWorkerView::CurrentBalance() const
{
    if (const auto worker = ActiveWorker()) {
        return worker->Balance();
    }
    const auto* row = economy::Leaders().GetBalance(id, 0);
    if (!row) {
        throw std::out_of_range("there is no balance for the leader " + id);
    }
    return *row;
}

const economy::SuperWorkerTeam& SuperWorkerView::WorkerTeam() const
{
    return economy::Leaders().GetTeam(CurrentBalance().TeamId());
}

int SuperWorkerView::Level() const
{
    const auto worker = ActiveWorker();
    return worker ? worker->Level() : 0;
}

bool SuperWorkerView::IsAcquired() const
{
    const auto worker = ActiveWorker();
    return worker && worker->IsAcquired();
}

bool SuperWorkerView::IsNew() const
{
    const auto worker = ActiveWorker();
    return worker && worker->IsNew();
}

core::HangarId SuperWorkerView::CurrentHangar() const
{
    const auto worker = ActiveWorker();
    return worker ? worker->CurrentHangar() : core::HangarId::Invalid;
}

int SuperWorkerView::CurrentCardAmount() const
{
    const auto worker = ActiveWorker();
    return worker ? worker->CurrentCardAmount() : 0;
}

int SuperWorkerView::CurrentCardAmountCapped() const
{
    return std::min(CurrentCardAmount(), CurrentBalance().cardsRequiredToMaxLevel);
}

economy::HangarModifiers SuperWorkerView::PassiveModifiers() const
{
    return IsUnlocked() ? ActiveWorker()->PassiveBoostManager().Modifiers() : NextPassiveModifiers();
}

economy::HangarModifiers SuperWorkerView::NextPassiveModifiers() const
{
    const auto* next = economy::Leaders().GetBalance(id, Level() + 1);
    return next ? SuperWorkerHangarModifiers(*next).Modifiers() : economy::HangarModifiers();
}

} // namespace production
