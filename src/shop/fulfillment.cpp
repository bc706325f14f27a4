/*
 * Maps each kind of product to a grant, the closure that hands over what was paid for. The
 * fulfillers work in two stages: the outer body examines the product and the purchase entry and
 * may throw while nothing has been given yet, and the closure it returns does the giving.
 * IAPManager runs both, one right after the other, for new payments as well as for restored ones.
 * AddFulfillers ties them to product ids and has to run before IAPManager::Start, which can
 * already complete payments left by an earlier run.
 */
#include "shop/fulfillment.h"

#include "boosts/income_boost_manager.h"
#include "boosts/roulette/boost_roulette.h"
#include "core/by_type.h"
#include "economy/game_context.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "economy/player/reward.h"
#include "engine/base/log.h"
#include "foundation/data/enum.h"
#include "progression/seasons/season_manager.h"
#include "services/ads/ad_manager.h"
#include "shop/analytics.h"
#include "shop/bundles.h"
#include "shop/iap_manager.h"

#include <algorithm>
#include <memory>
#include <stdexcept>

namespace shop {

using core::CurrencyType;
using core::IAPPurchaseHistory;
using economy::CurrencyEarnSource;
using Grant = IAPManager::Grant;

namespace {

void EarnCash(int amount, CurrencyEarnSource source)
{
    const economy::Currency cash(amount, CurrencyType::Hard);
    cash.Earn(source);
    economy::Context().feedback->ShowCurrency(cash);
}

Grant Pack(const Product& product, IAPPurchaseHistory&)
{
    return [id = product.id, amount = static_cast<int>(product.quantity)] {
        economy::Currency(amount, CurrencyType::Hard).Earn(CurrencyEarnSource::IAPShop);
        economy::Context().feedback->ShowPackage(id, amount);
    };
}

Grant PiggyBank(const Product&, IAPPurchaseHistory&)
{
    // The bank is opened inside the grant, so preparing the purchase leaves it untouched. The
    // amount is whatever Open returns then, not the product's quantity.
    return [] { EarnCash(economy::Player::Current().piggyBank.Open(), CurrencyEarnSource::PiggyBank); };
}

Grant RouletteSpin(const Product&, IAPPurchaseHistory& entry)
{
    constexpr int cashForLostWheel = 200;
    // The wheel was put into the entry when the order was made. An entry that IAPManager had to
    // create for a payment without an order has no such property, so an empty wheel is an expected
    // case and pays the 200 instead.
    return [wheel = entry.customProperties.Get<boosts::BoughtWheel>(boosts::BoughtWheel::Property)] {
        if (!wheel || !core::Get<boosts::BoostRoulette>().SpinForPurchase(*wheel)) {
            engine::Log::Error("[Roulette] The wheel of a bought spin is lost; the player gets cash");
            EarnCash(cashForLostWheel, CurrencyEarnSource::Roulette);
        }
    };
}

Grant SeasonPass(const Product&, IAPPurchaseHistory&)
{
    auto& seasons = core::Get<progression::SeasonManager>();
    // Checked before the closure exists: a throw here leaves the payment unconfirmed, while a
    // throw from the grant would be logged and the purchase still counted as given.
    if (!seasons.CanUnlockPass()) {
        // The payment comes again at each start: it brings the next season's.
        throw std::logic_error("no season is open that lacks its pass");
    }
    return [&seasons] { seasons.UnlockPass(); };
}

/// What one can only have once.
economy::ItemReference GiveOnce(const economy::CatalogItem& item, bool isOwned)
{
    // The caller decides what owning means: the item in the inventory, or a boost that runs
    // already. The null reference tells it that there is no new item to work with; the purchase
    // itself still succeeds.
    if (isOwned) {
        engine::Log::Error("Not granting reward. Player already have {}", item.ItemId());
        return nullptr;
    }
    economy::ItemReference given = economy::Player::Current().inventory.Add(item, 1);
    economy::Context().feedback->ShowCatalogItem(item.ItemId(), 1);
    return given;
}

const economy::CatalogItem& ItemOf(const Product& product)
{
    return economy::CatalogDatabase::Instance().GetCatalogItem(product.item);
}

bool Owns(const economy::CatalogItem& item)
{
    return economy::Player::Current().inventory.HasItem(item.ItemId());
}

Grant NoAds(const Product& product, IAPPurchaseHistory&)
{
    // The item is looked up while the closure is built, but ownership is asked when it runs. The
    // ad provider is replaced even if the item is owned already.
    return [&item = ItemOf(product)] {
        core::Get<services::AdManager>().SetDummyProvider();
        GiveOnce(item, Owns(item));
    };
}

Grant OfflineBoost(const Product& product, IAPPurchaseHistory&)
{
    return [&item = ItemOf(product)] { GiveOnce(item, Owns(item)); };
}

Grant ProductionBoost(const Product& product, IAPPurchaseHistory&)
{
    return [&item = ItemOf(product)] {
        // Asks for the running boost rather than for the item, since the item is applied as soon
        // as it has been added.
        const bool runs = core::Get<boosts::IncomeBoostManager>().HasPermanentProductionBoost();
        if (const economy::ItemReference battery = GiveOnce(item, runs)) {
            economy::Player::Current().inventory.ApplyIncomeBoost(battery);
        }
    };
}

Grant BundleOf(BundleManager& bundles, const Product& product, IAPPurchaseHistory& entry)
{
    // The instance kept with the order counts only if it belongs to the product that was paid for;
    // otherwise the manager has to name one by instance and product id.
    const auto shown = entry.customProperties.Get<BundleInstance>(BundleInstance::Property);
    const BundleInstance bundle = shown && shown->bundle.iapId == product.id
                                      ? *shown
                                      : bundles.Bought(entry.productInstanceId, product.id);
    entry.productInstanceId = bundle.instanceId;
    // Shared, because a std::function may be copied and its copies must hand out the same rewards
    // that were checked here.
    auto rewards = std::make_shared<std::vector<economy::Reward>>();
    for (const core::GenericRewardModel& item : bundle.bundle.items) {
        const economy::Reward& reward = rewards->emplace_back(item);
        if (const auto* named = reward.As<core::ItemRewardModel>()) {
            // The result is dropped on purpose: the lookup is there to fail now, before the first
            // reward has been applied.
            economy::CatalogDatabase::Instance().GetCatalogItem(named->itemId);
        } else if (reward.As<core::DropTableRewardModel>()) {
            reward.Prizes(); // drawn now, so that whatever is wrong with them shows before anything is given
        }
    }
    return [&bundles, bundle, rewards, sold = product, transaction = entry.transactionId,
            receipt = entry.receipt] {
        for (const economy::Reward& reward : *rewards) {
            reward.Apply(CurrencyEarnSource::IAPShop, false, true);
        }
        bundles.Consume(bundle);
        Analytics::BundlePurchased(
            {.id = sold.id, .transactionId = transaction, .receipt = receipt, .payout = sold.quantity},
            foundation::EnumName(bundle.type));
    };
}

} // namespace

void AddFulfillers(IAPManager& shop, BundleManager& bundles)
{
    // These ids are beginnings, compared without regard to case. The order of the calls doesn't
    // matter, as the shop sorts them itself; registering the same beginning twice would keep the
    // later one.
    shop.SetFulfiller(ProductIds::HardCurrencyPack, Pack);
    shop.SetFulfiller(ProductIds::PiggyBank, PiggyBank);
    shop.SetFulfiller(ProductIds::RouletteSpin, RouletteSpin);
    shop.SetFulfiller(ProductIds::SeasonPass, SeasonPass);
    shop.SetFulfiller(ProductIds::NoAds, NoAds);
    shop.SetFulfiller(ProductIds::PermanentBoost, ProductionBoost);
    shop.SetFulfiller(ProductIds::PermanentOfflineBoost, OfflineBoost);
    // The manager is captured by reference and must live as long as the shop can complete
    // payments.
    shop.SetFulfiller(ProductIds::Bundle, [&bundles](const Product& product, IAPPurchaseHistory& entry) {
        return BundleOf(bundles, product, entry);
    });
}

} // namespace shop
