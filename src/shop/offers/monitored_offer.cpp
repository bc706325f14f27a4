/*
 * Runs one short deal at a time: an item for game money, or a bundle or the piggy bank for real
 * money. Evaluate marks a deal as due, TakeTurn lets Start pick one and write it into the model,
 * and Running reads back from there what can still be had. Two records are kept, one for each kind
 * of money, and the later date tells which of them is current. So whatever starts a deal has to
 * stamp its date, and whatever answers one has to do so before the next begins.
 */
#include "shop/offers/monitored_offer.h"

#include "core/session.h"
#include "economy/items/catalog.h"
#include "economy/openings.h"
#include "economy/player/player.h"
#include "economy/player/reward.h"
#include "economy/remote_settings.h"
#include "economy/tables/database_assets.h"
#include "engine/scene/now.h"
#include "foundation/random/choice.h"
#include "shop/analytics.h"
#include "shop/iap_manager.h"
#include "shop/leader_shop.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace shop {

using core::CurrencyType;
using core::MonitoredIAPOfferType;
using core::MonitoredShopOfferType;
using engine::TimeSpan;

namespace Settings = economy::RemoteSettings::Offers::MonitoredOffers;

namespace {

struct PoolEntry {
    int id = 0;
    core::GenericRewardModel reward;
    std::vector<core::SerializableOfferCurrency> prices;

    // Null both for a missing price and for one of zero or less, so such an entry counts as not
    // sold for that currency. The pointer leads into this entry's own list.
    const core::SerializableOfferCurrency* PriceIn(CurrencyType currency) const
    {
        const auto found =
            std::ranges::find(prices, currency, &core::SerializableOfferCurrency::currencyType);
        return found == prices.end() || found->value <= 0 ? nullptr : &*found;
    }
    static void Describe(auto& self, auto& fields)
    {
        fields("id", self.id);
        fields("reward", self.reward);
        fields("prices", self.prices);
    }
};

struct Pool {
    static constexpr std::string_view Path = "MonitoredShopOfferPool";
    std::vector<PoolEntry> entries;
    static void Describe(auto& self, auto& fields) { fields("entries", self.entries); }
};

/// What the player may be asked for, so that he keeps a share of his wallet.
int Budget(CurrencyType currency)
{
    const economy::Player& player = economy::Player::Current();
    const int owned = currency == CurrencyType::Ad ? player.adCurrencyWallet.Current()
                                                   : player.hardCurrencyWallet.Current();
    // The clamp keeps a remote value outside 0 to 1 from giving a negative budget or one above the
    // wallet. With a remainder of 0.25 and 100 owned, the budget is 75.
    const float share = 1 - std::clamp(Settings::WalletRemainder.Value(), 0.0f, 1.0f);
    return static_cast<int>(std::nearbyint(share * static_cast<float>(owned)));
}

/// Whoever owns just enough for the cheapest may spend all of it.
std::vector<const PoolEntry*> Affordable(CurrencyType currency)
{
    std::vector<const PoolEntry*> found;
    int cheapest = std::numeric_limits<int>::max();
    for (const PoolEntry& entry : economy::JsonDatabase<Pool>().entries) {
        if (const auto* price = entry.PriceIn(currency)) {
            found.push_back(&entry);
            cheapest = std::min(cheapest, price->value);
        }
    }
    // With a remainder of 0.5, 100 owned and prices of 80 and 90, the budget of 50 is raised to
    // 80: the first stays, the second goes. CanSpend still drops what he can't pay at all, since
    // the raised budget may exceed the wallet.
    const int budget = std::max(Budget(currency), cheapest);
    std::erase_if(found, [&](const PoolEntry* entry) {
        const economy::Currency price(*entry->PriceIn(currency));
        return entry->PriceIn(currency)->value > budget || !price.CanSpend();
    });
    return found;
}

// A fixed item wins over the drop table. A table may give something else at each call, so the
// caller has to hold on to the result.
core::ItemRewardModel Draw(const core::GenericRewardModel& reward)
{
    return reward.item.itemId.empty() ? economy::DrawItemReward(reward.dropTable) : reward.item;
}

/// What it costs in the shop; 0 when it isn't sold there for that.
int UsualPrice(const core::ItemRewardModel& item, CurrencyType currency)
{
    const auto& known = economy::CatalogDatabase::Instance().GetCatalogItem(item.itemId);
    // Cards have no price of their own in this sum; the leader shop sets it. The price stays a
    // float until it is multiplied, and only the total is cut: 3 cards at 2.5 make 7, not 6.
    const float each = known.Class() == economy::ItemClass::SuperWorker
                           ? LeaderShop::CardPrice(currency)
                           : static_cast<float>(known.PriceIn(currency));
    return static_cast<int>(each * static_cast<float>(item.amount));
}

/// What the shop sells for as much is no deal, nor are cards that no level needs any more.
bool IsDeal(const core::ItemRewardModel& item, const core::SerializableOfferCurrency& price)
{
    // The catalog is asked first, so that an unknown id never reaches UsualPrice, which looks the
    // item up without checking. An item that the shop doesn't sell for this currency has a usual
    // price of 0.
    return economy::CatalogDatabase::Instance().FindItem(item.itemId) &&
           Discount(price.value, UsualPrice(item, price.currencyType)) > 0 &&
           LeaderShop::CanUse(item.itemId, item.amount);
}

/// Of all hangars that the player has reached.
std::vector<BundleInstance> BundlesToOffer()
{
    std::vector<BundleInstance> found;
    for (const BundleOffer& offer : BundleOffers(BundleOfferType::Monitored)) {
        if (offer.Hangar() <= core::GameSession::Current()->HighestHangar()) {
            std::ranges::move(ForSale(InstancesOf(BundleOfferType::Monitored, offer)),
                              std::back_inserter(found));
        }
    }
    return found;
}

} // namespace

void MonitoredOffer::Enable()
{
    // Enable runs again after a reset; without this each event would then be handled twice.
    subscriptions.Clear();
    subscriptions += core::GameSession::Current()->OnSpaceCenterInitialized.Subscribe([this] { Evaluate(); });
    // However it was bought
    subscriptions += core::Get<IAPManager>().OnIAPBought.Subscribe([this](const std::string& productId) {
        // Accept answers whichever deal was last. Without asking Running, a piggy bank bought
        // elsewhere would mark an unrelated item or bundle as taken.
        if (Running() == Deal::PiggyBank && productId == ProductIds::PiggyBank) {
            Accept();
        }
    });
    subscriptions += core::Get<BundleManager>().OnBundleConsumed.Subscribe([this](const BundleInstance& had) {
        // Compared with the saved id and not by way of Running, which says None once the time is
        // up or the bundle is off sale. A purchase that completes late still counts.
        if (!WasLastForGameMoney() && had.instanceId == model.lastIAPOffer.bundleInstance.instanceId) {
            Accept();
        }
    });
    // Otherwise the first deal would have to wait for the next time a hangar opens.
    Evaluate();
}

// Both dates have to go, since the later one decides the pause. They are equal afterwards, which
// counts as money having been last, so the next deal tries an item first.
void MonitoredOffer::Reset()
{
    model.lastShopOffer.lastOfferDate = {};
    model.lastIAPOffer.lastOfferDate = {};
}

// Ten seconds longer than a deal lasts, so none can fall due while the one before is still
// running: 300 seconds give a pause of 310. The manager spaces the popups of all offers by it.
TimeSpan MonitoredOffer::Pause()
{
    constexpr double rest = 10;
    return TimeSpan::FromSeconds(Settings::OfferDuration.Value() + rest);
}

bool MonitoredOffer::IsUnlocked() const
{
    return economy::IsOpen(economy::Opening::MonitoredOffers) &&
           core::GameSession::Current()->HighestHangar() >= core::HangarId::SecondHangar;
}

bool MonitoredOffer::WasLastForGameMoney() const
{
    // Equal dates count as real money.
    return model.lastShopOffer.lastOfferDate > model.lastIAPOffer.lastOfferDate;
}

core::BaseOfferModel& MonitoredOffer::Last() const
{
    return WasLastForGameMoney() ? static_cast<core::BaseOfferModel&>(model.lastShopOffer)
                                 : model.lastIAPOffer;
}

bool MonitoredOffer::UserAccepted() const
{
    return WasLastForGameMoney() ? model.lastShopOffer.userAccepted : model.lastIAPOffer.userAccepted;
}

std::optional<IOffer::Window> MonitoredOffer::Time() const
{
    const auto length = TimeSpan::FromSeconds(Settings::OfferDuration.Value());
    // The same as the beginning plus the length: 100 seconds into a deal of 300, the end lies 200
    // seconds ahead. There is a window even when no deal can be had, so Running may read it
    // unchecked.
    return Window{engine::UtcNow() - engine::TimeSince(Last().lastOfferDate) + length, length};
}

// Worked out anew from the model at each call, so a deal ends without any timer. Item and Bundle
// look up their goods unchecked; ask here first and call them only for the matching answer.
MonitoredOffer::Deal MonitoredOffer::Running() const
{
    if (UserAccepted() || Time()->end <= engine::UtcNow()) {
        return Deal::None;
    }
    if (WasLastForGameMoney()) {
        const std::string& item = model.lastShopOffer.reward.item.itemId;
        // The deal comes from the save, and the catalog may have changed since.
        return economy::CatalogDatabase::Instance().FindItem(item) ? Deal::Item : Deal::None;
    }
    if (!core::Get<IAPManager>().IsAvailable()) {
        return Deal::None;
    }
    if (model.lastIAPOffer.iapOfferType == MonitoredIAPOfferType::PiggyBank) {
        return Deal::PiggyBank;
    }
    // It may have left the list since, or the shop.
    const auto bundle = FindBundle(model.lastIAPOffer.bundleInstance.instanceId);
    return bundle && !ForSale({*bundle}).empty() ? Deal::Bundle : Deal::None;
}

void MonitoredOffer::Evaluate()
{
    // Once due, it stays due until TakeTurn, even if the conditions no longer hold by then.
    isDue = isDue || (IsUnlocked() && SincePopup() >= Pause());
}

bool MonitoredOffer::TakeTurn()
{
    // The mark is cleared even when Start finds nothing to offer; the next try then waits for
    // another Evaluate.
    return std::exchange(isDue, false) && Start();
}

bool MonitoredOffer::Start()
{
    const bool money = core::Get<IAPManager>().IsAvailable();
    const bool isMoneysTurn = money && WasLastForGameMoney();
    // After a deal for game money the store comes first, then an item. Otherwise an item comes
    // first, and the last call steps in when none was found. Without a store only items remain.
    return (isMoneysTurn && StartForMoney()) || StartItem() || (money && StartForMoney());
}

bool MonitoredOffer::StartItem()
{
    auto& deal = model.lastShopOffer;
    // In turns, where the player can pay either.
    auto currency =
        deal.shopOfferType == MonitoredShopOfferType::HardCurrency ? CurrencyType::Ad : CurrencyType::Hard;
    auto entries = Affordable(currency);
    if (entries.empty()) {
        // Nothing affordable in the currency whose turn it is, so the other gets one try.
        currency = currency == CurrencyType::Ad ? CurrencyType::Hard : CurrencyType::Ad;
        entries = Affordable(currency);
    }
    if (entries.empty()) {
        return false;
    }
    const PoolEntry* entry = nullptr;
    core::ItemRewardModel item;
    // The missing entry forces a first draw before any price is read. Up to ten draws are tested,
    // and the same entry may come up again. If none is a deal, the model is still untouched and
    // the last deal stays on record.
    for (int draws = 0; !entry || !IsDeal(item, *entry->PriceIn(currency)); ++draws) {
        if (draws == 10) {
            return false;
        }
        entry = foundation::Random(entries);
        item = Draw(entry->reward);
    }
    // Saves the currency really used, which may not be the one whose turn it was; the next turn
    // follows from it.
    deal.shopOfferType = currency == CurrencyType::Ad ? MonitoredShopOfferType::AdCurrency
                                                      : MonitoredShopOfferType::HardCurrency;
    // The drawn item is stored without its drop table, so that the player gets exactly what he was
    // shown.
    deal.reward = {.item = item, .currency = {}, .dropTable = {}};
    deal.price = *entry->PriceIn(currency);
    deal.userAccepted = false;
    // This begins the deal's time and makes it the current one.
    deal.lastOfferDate = engine::UtcNow();
    return true;
}

bool MonitoredOffer::StartForMoney()
{
    auto& deal = model.lastIAPOffer;
    const bool canOpenPig = core::Get<IAPManager>().IsOnSale(ProductIds::PiggyBank);
    // A full piggy bank goes ahead of the bundles, but not twice in a row.
    const bool isPigsTurn = canOpenPig && economy::Player::Current().piggyBank.IsFull() &&
                            deal.iapOfferType != MonitoredIAPOfferType::PiggyBank;
    // On the pig's turn the list is left empty on purpose, which leads to the pig below. It is
    // also the fallback when there are no bundles, and then it need be neither full nor due.
    const auto bundles = isPigsTurn ? std::vector<BundleInstance>() : BundlesToOffer();
    if (bundles.empty() && !canOpenPig) {
        return false;
    }
    deal.iapOfferType = bundles.empty() ? MonitoredIAPOfferType::PiggyBank : MonitoredIAPOfferType::Bundle;
    deal.bundleInstance.instanceId = bundles.empty() ? "" : foundation::Random(bundles).instanceId;
    deal.userAccepted = false;
    deal.lastOfferDate = engine::UtcNow();
    return true;
}

MonitoredOffer::ItemDeal MonitoredOffer::Item()
{
    const core::MonitoredShopOfferModel& deal = model.lastShopOffer;
    const core::ItemRewardModel& item = deal.reward.item;
    const bool isBattery = economy::CatalogDatabase::Instance().GetCatalogItem(item.itemId).Class() ==
                           economy::ItemClass::IncomeBoost;
    // The list's own word counts only as far as it is true.
    const int promised = static_cast<int>(std::lround(deal.price.discount * 100));
    // The lower discount is shown: if the list promises 50 percent and the comparison with the
    // shop gives 20, it is 20. The grant keeps its own copy of the item, because the model may
    // hold another deal by the time it runs; this offer has to outlive it.
    return {.item = item,
            .sale = {.id = item.itemId,
                     .price = deal.price,
                     .discount = std::min(
                         promised, Discount(deal.price.value, UsualPrice(item, deal.price.currencyType))),
                     .hardSource = isBattery ? economy::HardCurrencySpentSource::IncomeBoost
                                             : economy::HardCurrencySpentSource::SuperWorkerOffer,
                     .adSource = isBattery ? economy::AdCurrencySpentSource::IncomeBoost
                                           : economy::AdCurrencySpentSource::SuperWorkerOffer,
                     .grant = [this, item]() -> std::function<void()> {
                         // The deal is closed before the reward is applied, so Running already
                         // says None while that happens.
                         Accept();
                         economy::Reward(item).Apply(economy::CurrencyEarnSource::MonitoredOffer, true,
                                                     false);
                         return [] {}; // the reward shows itself
                     }}};
}

// Only a yes ends the deal at once. A no writes the value that the deal began with, so it can
// still be had until its time is up.
void MonitoredOffer::Answer(bool accepted)
{
    (WasLastForGameMoney() ? model.lastShopOffer.userAccepted : model.lastIAPOffer.userAccepted) = accepted;
    Analytics::ShopOffer(WasLastForGameMoney() ? "Shop" : "IAP", accepted);
}

void MonitoredOffer::Decline()
{
    const bool isPiggyBank = Running() == Deal::PiggyBank;
    Answer(false);
    if (isPiggyBank) {
        // Enable looks at the cooldown only when called, so the date has to be forgotten first.
        // The bank's badge still depends on its reward and on the store.
        piggyBank.Reset();
        piggyBank.Enable();
    }
}

} // namespace shop
