#include "ui/command_table/shop.h"

#include "boosts/income_boost_manager.h"
#include "core/save/persistence.h"
#include "core/session.h"
#include "devtools/options/groups.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "services/ads/ad_manager.h"
#include "shop/iap_manager.h"
#include "shop/local_store.h"
#include "shop/offers/offers_manager.h"

#include <algorithm>

namespace devtools {

namespace {

/// As if nothing had ever been bought for real money.
void ForgetPurchases()
{
    core::Get<shop::LocalStore>().Forget();
    core::Get<shop::IAPManager>().History().Clear();
    core::Persistence::GetPlayer().bundles = {};
    economy::Inventory& inventory = economy::Player::Current().inventory;
    for (const std::string_view item : {economy::ItemIds::NoAds, economy::ItemIds::PermanentOfflineBoost}) {
        if (const economy::ItemReference owned = inventory.FindByItemId(item)) {
            inventory.Remove(owned);
        }
    }
    auto& boosts = core::Get<boosts::IncomeBoostManager>();
    const auto running = boosts.ActiveIncomeBoosts();
    const auto forEver = std::ranges::find(running, economy::ItemIds::PermanentBoost,
                                           [](const auto& boost) -> std::string_view { return boost->id; });
    if (forEver != running.end()) {
        boosts.ClearBoost(**forEver);
    }
    core::Get<services::AdManager>().SetDefaultProvider();
}

void EndDailyOffers()
{
    core::OffersModel& offers = core::Persistence::GetGameSession().offersModel;
    offers.incomeBoostOfferModel.offerEndtime = engine::LocalNow();
    offers.superWorkerOfferModel.offerEndtime = engine::LocalNow();
}

void OpenShop(double section)
{
    ui::Shop::Open(static_cast<ui::Shop::Section>(static_cast<int>(section)));
}

} // namespace

OptionGroup Groups::Shop()
{
    const auto last = static_cast<double>(ui::Shop::Section::PermanentBoosts);
    return {"Shop",
            {{"OpenShop", Number{[] { return 0.0; }, OpenShop, 0, last}},
             {"EndDailyOffers", EndDailyOffers},
             {"ForgetPurchases", ForgetPurchases},
             {"ResetOffers", [] { core::Get<shop::OffersManager>().Reset(); }}}};
}

} // namespace devtools
