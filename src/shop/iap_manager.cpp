/*
 * Takes a purchase from the order to the confirmed payment, so that it can be picked up again
 * after the game has ended halfway. Buy records an unpaid entry and saves it before the store is
 * asked; the store's answer leads to Complete or Fail. Complete prepares the grant, runs it, marks
 * the entry and confirms the payment only when the save is on disk. Until then the store reports
 * the payment again at the next start, and the transaction id in the history tells whether it has
 * been given. Restore brings back lasting products that the history lacks.
 */
#include "shop/iap_manager.h"

#include "core/by_type.h"
#include "economy/player/reward.h"
#include "economy/remote_settings.h"
#include "engine/base/log.h"
#include "foundation/data/enum.h"
#include "foundation/net/connection_verifier.h"
#include "foundation/text/string_extensions.h"
#include "services/play_statistics.h"
#include "shop/analytics.h"

#include <algorithm>
#include <exception>
#include <stdexcept>

namespace shop {

using core::IAPPurchaseHistory;
using engine::Log;

namespace {

services::RemoteConfigObject<IAPDisableList> DisableList{"disableShopItems"};

void Report(const Product& product, std::string_view result, const IAPPurchaseHistory& entry)
{
    Analytics::ShopTransactionResult(
        {.id = product.id, .transactionId = entry.transactionId, .receipt = {}, .payout = product.quantity},
        result, entry.source);
}

} // namespace

bool IsSwitchedOff(std::string_view id)
{
    // Needs the exact id, unlike Prepare, which compares beginnings and ignores case.
    return std::ranges::find(DisableList.Value().entries, id) != DisableList.Value().entries.end();
}

IAPManager::IAPManager(IStore& itsStore, core::IAPModel& model, Saver itsSave)
    : store(itsStore), history(model), save(std::move(itsSave))
{
}

void IAPManager::SetFulfiller(std::string_view beginning, Fulfiller fulfiller)
{
    fulfillers.insert_or_assign(std::string(beginning), std::move(fulfiller));
}

void IAPManager::Start()
{
    // A second Start would otherwise leave two subscriptions, and each payment would be handled
    // twice.
    listening.Clear();
    listening += store.OnPaid.Subscribe([this](const Transaction& paid) { Complete(paid); });
    listening += store.OnFailed.Subscribe(
        [this](const std::string& productId, PurchaseFailure reason) { Fail(productId, reason); });
    if (store.IsReady()) {
        HandleReady();
    } else {
        listening += store.OnReady.Subscribe([this] { HandleReady(); });
    }
}

void IAPManager::HandleReady()
{
    // Has to come before DropUnpaid: Complete looks for the unpaid entry, which holds the bundle
    // and the properties of the order.
    for (const Transaction& paid : store.Unconfirmed()) {
        Complete(paid);
    }
    history.DropUnpaid(); // the game ended before the player had paid
    // Comes after the payments above, so that a product just completed is in the history already
    // and isn't given a second time.
    for (const Transaction& owned : store.Lasting()) {
        Restore(owned);
    }
    OnIAPInitialized();
}

bool IAPManager::IsAvailable() const
{
    // Where no verifier is registered, the connection is taken to be there.
    const auto* connection = core::Find<foundation::ConnectionVerifier>();
    return IsIAPInitialized() && (!connection || connection->HasConnection());
}

bool IAPManager::IsOnSale(std::string_view productId) const
{
    const Product* product = GetProduct(productId);
    return product && !IsSwitchedOff(productId) &&
           (product->kind != ProductKind::NonConsumable ||
            (!history.HasProduct(productId) && !history.NewestUnpaid(productId)));
}

// Order, payment, grant, mark, save, confirmation: the game may end between any two of them.

void IAPManager::Buy(const std::string& productId, Details details)
{
    if (!IsAvailable()) {
        OnIAPFailed(productId, PurchaseFailure::PurchasingUnavailable);
        return;
    }
    Analytics::ShopItemClick(productId);
    // The entry has to be complete before the store is asked, because the store may answer within
    // its Buy, and Fail then looks for the newest unpaid entry.
    const auto entry = history.Add(productId, details.source);
    entry->productInstanceId = std::move(details.bundle);
    entry->customProperties = std::move(details.properties);
    save([] {}); // so that a payment that outlives this run finds what it was for
    store.Buy(productId);
}

void IAPManager::Complete(const Transaction& paid)
{
    auto entry = history.Find(paid.id);
    // Given in an earlier run that ended before the confirmation got through: only the
    // confirmation is repeated.
    if (entry && IsBought(*entry)) {
        ConfirmOnceOnDisk(paid.id);
        return;
    }
    if (!entry) {
        entry = history.NewestUnpaid(paid.productId);
    }
    if (!entry) {
        // A payment without an order still gets an entry, but one with no bundle and no
        // properties, which the fulfillers must be able to handle.
        entry = history.Add(paid.productId, IAPSource::Fulfillment);
    }
    entry->transactionId = paid.id;
    entry->receipt = paid.receipt;

    const Product* product = GetProduct(paid.productId);
    Grant grant;
    try {
        if (!product) {
            throw std::invalid_argument("the store doesn't know it");
        }
        // Whatever throws up to here returns without confirming, so the payment stays open at the
        // store.
        grant = Prepare(*product, *entry);
    } catch (const std::exception& error) {
        Log::Error("[Shop] {} is paid, but can't be given now: {}", paid.productId, error.what());
        return;
    }
    Report(*product, "success", *entry);
    // Asked before the entry is marked as a success, since from then on the history has a
    // purchase.
    const bool isFirst = IsFirstPurchase();
    try {
        grant();
        if (isFirst) {
            PayFirstPurchaseBonus();
        }
    } catch (const std::exception& error) {
        // Given again as a whole, it would be given twice in part.
        Log::Error("[Shop] {} was given, but not without trouble: {}", paid.productId, error.what());
    }
    entry->result = IAPPurchaseHistory::Success;
    core::Get<services::PlayStatistics>().BuyIAP();
    OnPaid(*product, false);
    OnIAPBought(paid.productId);
    // Comes after the events, so that what their listeners change in the game is part of the save
    // that the confirmation waits for.
    ConfirmOnceOnDisk(paid.id);
}

IAPManager::Grant IAPManager::Prepare(const Product& product, IAPPurchaseHistory& entry) const
{
    // The map runs in descending order, so "pack.big" is tried before "pack" and the longer
    // beginning wins. The sorting does regard case, so beginnings that overlap should be spelled
    // alike.
    for (const auto& [beginning, fulfiller] : fulfillers) {
        if (foundation::StartsWithAnyCase(product.id, beginning)) {
            return fulfiller(product, entry);
        }
    }
    throw std::invalid_argument("nobody knows what it brings");
}

void IAPManager::ConfirmOnceOnDisk(const std::string& transactionId)
{
    // A failed save never calls back, which leaves the payment unconfirmed. The id is copied
    // because the callback may run after the caller's transaction is gone.
    save([&confirming = store, transactionId] { confirming.Confirm(transactionId); });
}

void IAPManager::Restore(const Transaction& owned)
{
    const Product* product = GetProduct(owned.productId);
    if (!product || history.HasProduct(owned.productId)) {
        return;
    }
    const auto entry = history.Add(owned.productId, IAPSource::Fulfillment);
    entry->transactionId = owned.id;
    try {
        // Preparing and giving share one try, as nothing has to be confirmed here. If either
        // throws, the entry is removed again, so that the history doesn't claim the product and
        // the next start can retry. No first purchase bonus is paid on this way.
        Prepare(*product, *entry)();
        entry->result = IAPPurchaseHistory::Success;
        OnPaid(*product, true);
        OnIAPBought(owned.productId);
    } catch (const std::exception& error) {
        Log::Error("[Shop] {} can't be given back: {}", owned.productId, error.what());
        history.Remove(entry);
    }
}

void IAPManager::PayFirstPurchaseBonus() const
{
    economy::Reward(FirstPurchaseReward()).Apply(economy::CurrencyEarnSource::IAPShop, true, true);
}

const core::GenericRewardModel& IAPManager::FirstPurchaseReward()
{
    return economy::RemoteSettings::IAP::FirstPurchaseBonus.Value();
}

void IAPManager::Fail(const std::string& productId, PurchaseFailure reason)
{
    const std::string_view name = foundation::EnumName(reason);
    Log::Info("[Shop] {} wasn't bought: {}", productId, name);
    const auto entry = history.NewestUnpaid(productId);
    // A change of mind leaves no trace: without its unpaid entry, a product that can be bought
    // once is on sale again. Other failures stay in the history under their name.
    if (reason == PurchaseFailure::UserCancelled) {
        history.Remove(entry);
        return;
    }
    if (entry) {
        entry->result = name;
        if (const Product* product = GetProduct(productId)) {
            Report(*product, name, *entry);
        }
    }
    OnIAPFailed(productId, reason);
}

void IAPManager::BuyItem(const std::string& itemId)
{
    core::Get<services::PlayStatistics>().BuyItem();
    OnItemBought(itemId);
}

} // namespace shop
