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

/// What the store still knew of would come back at the next start.
void Forget(std::string_view productId)
{
    core::Get<shop::LocalStore>().Forget(productId);
    core::Get<shop::IAPManager>().History().Clear(productId);
}

/// False when the player doesn't own it.
bool TakeBack(std::string_view itemId, std::string_view productId)
{
    economy::Inventory& inventory = economy::Player::Current().inventory;
    const economy::ItemReference owned = inventory.FindByItemId(itemId);
    if (owned) {
        inventory.Remove(owned);
        Forget(productId);
    }
    return static_cast<bool>(owned);
}

void RemoveNoAds()
{
    if (TakeBack(economy::ItemIds::NoAds, shop::ProductIds::NoAds)) {
        core::Get<services::AdManager>().SetDefaultProvider();
    }
}

/// The lasting ones: on all income, and on the time away.
void RemoveBoosts()
{
    auto& boosts = core::Get<boosts::IncomeBoostManager>();
    const auto running = boosts.ActiveIncomeBoosts();
    const auto forEver = std::ranges::find(running, economy::ItemIds::PermanentBoost,
                                           [](const auto& boost) -> std::string_view { return boost->id; });
    if (forEver != running.end()) {
        boosts.ClearBoost(**forEver);
        Forget(shop::ProductIds::PermanentBoost);
    }
    TakeBack(economy::ItemIds::PermanentOfflineBoost, shop::ProductIds::PermanentOfflineBoost);
}

/// As if nothing had ever been bought for real money.
void ForgetPurchases()
{
    RemoveNoAds();
    RemoveBoosts();
    core::Get<shop::LocalStore>().Forget();
    core::Get<shop::IAPManager>().History().Clear();
    core::Persistence::GetPlayer().bundles = {};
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
             {"RemoveNoAds", RemoveNoAds},
             {"RemoveBoosts", RemoveBoosts},
             {"ForgetPurchases", ForgetPurchases},
             {"ResetOffers", [] { core::Get<shop::OffersManager>().Reset(); }}}};
}

} // namespace devtools
