#include "economy/balance/hangar_name.h"

#include "economy/balance/balance_database_provider.h"

namespace economy {

std::string ToLocalizedName(core::HangarId hangar)
{
    const HangarBalance* balance =
        BalanceDatabaseProvider::GetBalanceInstance(hangar).GetHangarBalance(hangar);
    return balance ? balance->LocalizedHangarName() : hangar.ToString();
}

} // namespace economy
