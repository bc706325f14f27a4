#include "economy/balance/hangar_name.h"

#include "economy/balance/balance_of.h"
#include "economy/game_context.h"
#include "foundation/text/localization.h"

namespace economy {

std::string ToLocalizedName(core::HangarId hangar)
{
    if (hangar.IsSeasonal() && !Context().seasonAssets()) {
        return foundation::Translate("Main/liveops_season_station_generic");
    }
    const HangarBalance* balance = BalanceOf(hangar).GetHangarBalance(hangar);
    return balance ? balance->LocalizedHangarName() : hangar.ToString();
}

} // namespace economy
