#include "boosts/production_rate.h"

#include "boosts/income_boost_manager.h"
#include "core/by_type.h"
#include "economy/balance/balance_of.h"
#include "economy/remote_settings.h"
#include "production/crews/chain.h"
#include "production/leaders/leader.h"
#include "production/mission/hangar.h"
#include "production/mission/hangar_modifiers_manager.h"

namespace boosts {

using foundation::Number;

namespace {

Number Income(const core::GameInfo& hangar, const economy::WorkAreaBoostFactors& skills,
              production::Outlook outlook)
{
    const economy::BalanceDatabase& balance = economy::BalanceOf(hangar.HangarId());
    return balance.GetHangarBalance(hangar.HangarId())
               ? production::PredictIncome(production::Hangar::Of(hangar), balance,
                                           core::Get<production::HangarModifiersManager>().Modifiers(),
                                           skills, outlook)
               : Number::Zero;
}

} // namespace

Number GetProductionPerSecond(const core::GameInfo& hangar)
{
    return Income(hangar, {}, production::Outlook::Lasting) *
           static_cast<double>(core::Get<IncomeBoostManager>().LastingMultiplier());
}

Number GetIncomePerSecond(const core::GameInfo& hangar)
{
    return Income(hangar, production::Hangar::Of(hangar).SuperWorker().BoostFactors(),
                  production::Outlook::NextMinute) *
           static_cast<double>(core::Get<IncomeBoostManager>().TotalMultiplier());
}

Number GetUsualIncomePerSecond(const core::GameInfo& hangar)
{
    return Income(hangar, {}, production::Outlook::Lasting) *
           static_cast<double>(core::Get<IncomeBoostManager>().TotalMultiplier());
}

Number GetIdleRewardPerSecond(const core::GameInfo& hangar)
{
    return Income(hangar, {}, production::Outlook::Lasting) *
           economy::RemoteSettings::IdleReward::IdleRewardRatio.Value();
}

} // namespace boosts
