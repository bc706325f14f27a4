#include "production/rocket/payload.h"

#include "economy/balance/balance_database_provider.h"
#include "economy/game_context.h"
#include "production/hangar_context.h"
#include "production/mission/objective_manager.h"
#include "production/modifiers/hangar_modifiers_manager.h"

namespace production {

namespace Balances = economy::BalanceDatabaseProvider;

void Payload::Setup(HangarContext& hangar, production::ObjectiveManager& mission)
{
    context = hangar;
    objectives = &mission;
    for (HangarModifiersManager* modifiers : {hangar.info->modifiersManager.get(), hangar.globalModifiers}) {
        subscriptions += modifiers->OnChange.Subscribe([this] { OnUpgradeCostChanged(); });
    }
}

foundation::Number Payload::Cost() const
{
    const core::HangarId hangar = context->info->HangarId();
    if (hangar.IsSeasonal()) {
        return Balances::SeasonInstance().GetPayloadCost(hangar);
    }
    return Balances::GetBalanceInstance(hangar)
        .GetGameBalance(hangar, context->info->RealLevel())
        .GetUnlockCost(context->info->modifiersManager->Modifiers(), context->globalModifiers->Modifiers());
}

int Payload::HardCurrencyCost() const
{
    const core::HangarId hangar = context->info->HangarId();
    const int mission = context->info->RealLevel();
    return Balances::GetBalanceInstance(hangar).GetGameBalance(hangar, mission).payloadCostFactor *
           (mission + 1);
}

bool Payload::IsForSale() const
{
    return objectives->IsIn(core::RocketBuildObjectiveStateEnum::PayloadBuildObjectiveState);
}

bool Payload::BuyPayload()
{
    if (!IsForSale() || !context->wallet->Spend(Cost())) {
        return false;
    }
    OnPurchase();
    return true;
}

bool Payload::BuyPayloadHardCurrency(const glm::vec3& spentFrom)
{
    const int price = HardCurrencyCost();
    if (!IsForSale() || price <= 0 || !context->hardCurrencyWallet->Spend(price, spentFrom)) {
        return false;
    }
    economy::Context().hardCurrencySpent(economy::HardCurrencySpentSource::Payload, price);
    OnPurchase();
    return true;
}

void Payload::OnPurchase()
{
    objectives->CompletePayload();
    OnPayloadBought();
}

} // namespace production
