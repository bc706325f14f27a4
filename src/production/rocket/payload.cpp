#include "production/rocket/payload.h"

#include "economy/balance/balance_of.h"
#include "economy/game_context.h"
#include "production/mission/hangar_modifiers_manager.h"
#include "production/mission/mission.h"

namespace production {

void Payload::Setup(Mission& itsMission)
{
    mission = itsMission;
    for (HangarModifiersManager* modifiers :
         {mission->info->modifiersManager.get(), mission->globalModifiers}) {
        subscriptions += modifiers->OnChange.Subscribe([this] { OnUpgradeCostChanged(); });
    }
}

foundation::Number Payload::Cost() const
{
    const core::HangarId hangar = mission->info->HangarId();
    if (hangar.IsSeasonal()) {
        return mission->balance->GetPayloadCost(hangar);
    }
    return mission->Terms().GetUnlockCost(mission->info->modifiersManager->Modifiers(),
                                          mission->globalModifiers->Modifiers());
}

int Payload::HardCurrencyCost() const
{
    return mission->Terms().payloadCostFactor * (mission->info->RealLevel() + 1);
}

bool Payload::IsForSale() const
{
    return mission->objectives->IsIn(core::RocketBuildObjectiveStateEnum::PayloadBuildObjectiveState);
}

bool Payload::BuyPayload()
{
    if (!IsForSale() || !mission->wallet->Spend(Cost())) {
        return false;
    }
    OnPurchase();
    return true;
}

bool Payload::BuyPayloadHardCurrency(const glm::vec3& spentFrom)
{
    const int price = HardCurrencyCost();
    if (!IsForSale() || price <= 0 || !mission->hardCurrencyWallet->Spend(price, spentFrom)) {
        return false;
    }
    economy::Context().hardCurrencySpent(economy::HardCurrencySpentSource::Payload, price);
    OnPurchase();
    return true;
}

void Payload::OnPurchase()
{
    mission->objectives->CompletePayload();
    OnPayloadBought();
}

} // namespace production
