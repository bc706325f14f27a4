#include "economy/balance/hangar_name.h"

#include "economy/balance/balance_of.h"

namespace economy {

std::string ToLocalizedName(core::HangarId hangar)
{
    const HangarBalance* balance = BalanceOf(hangar).GetHangarBalance(hangar);
    return balance ? balance->LocalizedHangarName() : hangar.ToString();
}

} // namespace economy
