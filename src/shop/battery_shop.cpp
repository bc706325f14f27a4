/*
 * Fills the saved model with battery offers and turns them into sales. Refresh() draws a new round
 * when the saved end is over; until then the model keeps the drawn ids and currencies, while
 * prices and the discount are looked up whenever a sale is built. Settings come from remote
 * configuration if they are usable, else from the game's own database. A sale's grant gives the
 * goods at once and returns a second function that shows them.
 */
#include "shop/battery_shop.h"

#include "core/by_type.h"
#include "core/save/analytics_model.h"
#include "economy/game_context.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "economy/remote_settings.h"
#include "economy/tables/database_assets.h"
#include "foundation/number/mathp.h"
#include "services/play_statistics.h"
#include "shop/analytics.h"
#include "shop/rotation.h"

#include <algorithm>

namespace shop {

using core::CurrencyType;
using core::IncomeBoostOffer;
using economy::CatalogDatabase;
using economy::CatalogItem;

namespace {

struct Settings {
    static constexpr std::string_view Path = "IncomeBoostOffersSettings";

    struct Pool {
        std::vector<std::string> options;
        static void Describe(auto& self, auto& fields) { fields("options", self.options); }
    };
    std::string firstMysteryBattery;
    std::string mysteryBattery;
    float specialBatteryDiscount = 0;
    std::vector<std::string> specialOfferPool;
    std::vector<Pool> offersPool; // one for each place

    static void Describe(auto& self, auto& fields)
    {
        fields("firstMysteryBattery", self.firstMysteryBattery);
        fields("mysteryBattery", self.mysteryBattery);
        fields("specialBatteryDiscount", self.specialBatteryDiscount);
        fields("specialOfferPool", self.specialOfferPool);
        fields("offersPool", self.offersPool);
    }
};

services::RemoteConfigObject<Settings> Override{"incomeBoostOfferSettings"};

// Mystery() opens its box without asking what it is, so both ids must be loot boxes here. The
// discount must be below 1, or the battery of the day would cost nothing. The pools aren't looked
// at, because Known() filters them at each draw.
bool IsUsable(const Settings& settings)
{
    const auto isMystery = [](std::string_view id) {
        const CatalogItem* item = CatalogDatabase::Instance().FindItem(id);
        return item && item->Class() == economy::ItemClass::LootBox;
    };
    return isMystery(settings.firstMysteryBattery) && isMystery(settings.mysteryBattery) &&
           settings.specialBatteryDiscount >= 0 && settings.specialBatteryDiscount < 1;
}

const Settings& Current()
{
    // The settings are taken as a whole: one unusable mystery id also puts the remote pools and
    // discount out of use.
    return IsUsable(Override.Value()) ? Override.Value() : economy::JsonDatabase<Settings>();
}

// Null for an id that is unknown or belongs to another class of item. Saved offers are looked up
// through this too, since the catalogue may have changed after they were drawn.
const CatalogItem* FindBattery(std::string_view id)
{
    const CatalogItem* item = CatalogDatabase::Instance().FindItem(id);
    return item && item->Class() == economy::ItemClass::IncomeBoost ? item : nullptr;
}

std::vector<std::string> Known(std::vector<std::string> ids)
{
    // Works on the caller's copy, so the settings keep their full list. The result can be empty.
    std::erase_if(ids, [](const std::string& id) { return !FindBattery(id); });
    return ids;
}

// Doesn't check for null: use it just for ids that have passed Known().
float Multiplier(const std::string& id)
{
    return FindBattery(id)->Get<economy::IncomeBoost>().multiplier;
}

// The grant keeps copies of the id and price but a mere view of the source, so pass a literal or
// something else that outlives the sale.
Sale Battery(const std::string& id, const economy::Currency& price, std::string_view source)
{
    return {.id = id,
            .price = price,
            .hardSource = economy::HardCurrencySpentSource::IncomeBoost,
            .adSource = economy::AdCurrencySpentSource::IncomeBoost,
            .grant = [id, price, source] {
                economy::Context().itemEarned(id, economy::ItemSource::Shop);
                economy::Player::Current().inventory.Add(id);
                Analytics::BatteryPurchase(id, source);
                if (source == "DailyOffer") {
                    Analytics::DailyBatteryPurchase(id, price);
                }
                return [id] { economy::Context().feedback->ShowCatalogItem(id, 1); };
            }};
}

} // namespace

// The end moves last, and is worked out from the old one. Both draws belong to the same round, so
// they change together.
void BatteryShop::Refresh()
{
    if (Rotation::IsOver(model.offerEndtime)) {
        DrawOfTheDay();
        DrawOthers();
        model.offerEndtime = Rotation::NextEnd(
            model.offerEndtime, economy::RemoteSettings::Offers::IncomeBoost::OfferDuration.Value());
    }
}

void BatteryShop::DrawOfTheDay()
{
    // Has to come before the draw, whose condition looks at lastSpecialOffer: otherwise the
    // battery shown until now could come straight back.
    if (!model.activeSpecialOffer.empty()) {
        Rotation::Remember(model.lastSpecialOffer, model.activeSpecialOffer, Rotation::RememberedSpecials);
    }
    const auto pool = Known(Current().specialOfferPool);
    model.activeSpecialOffer = pool.empty() ? "" : Rotation::Draw(pool, [this](const std::string& id) {
        return std::ranges::count(model.lastSpecialOffer, id) == 0;
    });
}

void BatteryShop::DrawOthers()
{
    const auto& pools = Current().offersPool;
    for (const IncomeBoostOffer& offer : model.activeOffers) {
        // The limit grows with the number of places: with three pools a round has up to three
        // offers, so three times RememberedRotations entries are kept.
        Rotation::Remember(model.lastOffers, offer, Rotation::RememberedRotations * pools.size());
    }
    // Emptied after the old offers are remembered and before the first draw, which compares
    // strengths with this round's offers alone.
    model.activeOffers.clear();
    for (const auto& options : pools) {
        auto pool = Known(options.options);
        // A place without a known battery is left out, so there can be fewer offers than pools.
        if (pool.empty()) {
            continue;
        }
        const auto isFresh = [this](const std::string& id) {
            return std::ranges::count(model.lastOffers, id, &IncomeBoostOffer::productId) == 0;
        };
        // Remembered batteries go only if a fresh one is left. Of A and B with A remembered, B
        // stays; with both remembered, both stay, so that the place still gets an offer.
        if (std::ranges::any_of(pool, isFresh)) {
            std::erase_if(pool, std::not_fn(isFresh));
        }
        // Different strengths side by side, where that can be.
        const std::string& drawn = Rotation::Draw(pool, [this](const std::string& id) {
            return std::ranges::none_of(model.activeOffers, [&](const IncomeBoostOffer& other) {
                return Multiplier(other.productId) == Multiplier(id);
            });
        });
        model.activeOffers.push_back({drawn, CurrencyType::Hard});
    }
    // One of them is for those who watch videos.
    std::vector<IncomeBoostOffer*> forGems;
    // Runs after the last push_back, which might move the offers and leave the collected pointers
    // dangling.
    for (IncomeBoostOffer& offer : model.activeOffers) {
        // A battery without a price in ad currency can't be the one, as it would cost nothing.
        if (FindBattery(offer.productId)->PriceIn(CurrencyType::Ad) > 0) {
            forGems.push_back(&offer);
        }
    }
    if (!forGems.empty()) {
        foundation::Random(forGems)->currencyType = CurrencyType::Ad;
    }
}

Sale BatteryShop::Mystery() const
{
    // Decided when the sale is built, and the grant keeps that id. After a first purchase, ask for
    // a new sale to get the usual box.
    const bool isFirst = core::Get<services::PlayStatistics>().Model().totalMysteryBatteryPurchases == 0;
    const std::string& id = isFirst ? Current().firstMysteryBattery : Current().mysteryBattery;
    return {.id = id,
            .price = CatalogDatabase::Instance().GetCatalogItem(id).Price(),
            .hardSource = economy::HardCurrencySpentSource::IncomeBoost,
            .adSource = economy::AdCurrencySpentSource::IncomeBoost,
            .grant = [id] {
                economy::Inventory& inventory = economy::Player::Current().inventory;
                // The box goes into the inventory and is opened at once, so what it held already
                // belongs to the player when the returned function shows it.
                const economy::OpenedItems batteries = inventory.OpenLootBox(inventory.Add(id));
                // Before the analytics call, which reads the total from these statistics.
                core::Get<services::PlayStatistics>().BuyMysteryBattery();
                economy::Context().itemEarned(id, economy::ItemSource::Shop);
                if (!batteries.empty()) {
                    Analytics::MysteryBatteryPurchase(batteries.front().itemId);
                    Analytics::BatteryPurchase(batteries.front().itemId, "Mystery");
                }
                return [batteries] {
                    for (const economy::OpenedItem& battery : batteries) {
                        economy::Context().feedback->ShowCatalogItem(battery.itemId, battery.count);
                    }
                };
            }};
}

Sale BatteryShop::OfTheDay() const
{
    const CatalogItem* battery = FindBattery(model.activeSpecialOffer);
    if (!battery) {
        return {};
    }
    const int usual = battery->PriceIn(CurrencyType::Hard);
    // Rounds up to a multiple of 5: a usual price of 50 with a discount of 0.25 gives 37.5, so 40
    // is asked.
    const int price = foundation::Mathp::CeilToMultipleOf5((1 - Current().specialBatteryDiscount) *
                                                           static_cast<float>(usual));
    Sale sale = Battery(battery->ItemId(), {price, CurrencyType::Hard}, "DailyOffer");
    // Taken from the rounded price, so that it fits what the player pays: 40 against 50 in the
    // example above, not the 0.25 of the settings.
    sale.discount = Discount(price, usual);
    return sale;
}

std::vector<Sale> BatteryShop::Others() const
{
    std::vector<Sale> sales;
    for (const IncomeBoostOffer& offer : model.activeOffers) {
        // A saved offer that the catalogue no longer knows is passed over, but stays in the model
        // until the next round.
        if (const CatalogItem* battery = FindBattery(offer.productId)) {
            sales.push_back(Battery(
                battery->ItemId(), {battery->PriceIn(offer.currencyType), offer.currencyType}, "MainOffers"));
        }
    }
    return sales;
}

} // namespace shop
