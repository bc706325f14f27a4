/*
 * Plays the store with books of its own, a JSON file, and asks the player through a callback. A
 * yes is written down as an unconfirmed entry and then announced through OnPaid; Confirm later
 * closes it. Closed entries are dropped unless their product lasts, in which case Lasting keeps
 * returning them. Changes are made to a copy of the ledger, which replaces the one in memory only
 * after it has been written. Initialize has to come first, as Find knows no product before.
 */
#include "shop/local_store.h"

#include "economy/tables/database_assets.h"
#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "engine/data/new_id.h"

#include <algorithm>

namespace shop {

namespace {

struct ProductList {
    std::vector<Product> products;

    static void Describe(auto& self, auto& fields) { fields("products", self.products); }
};

} // namespace

LocalStore::LocalStore(std::filesystem::path itsLedger) : path(std::move(itsLedger)) {}

void LocalStore::Initialize()
{
    for (auto& product :
         economy::DatabaseAssetCollection::Instance().FromJson<ProductList>("StoreProducts").products) {
        products[product.id] = product;
    }
    std::string error;
    const auto text = engine::ReadFile(path);
    // A missing file is no error and leaves the books empty. A damaged one is moved aside, because
    // the next Write would overwrite it, and the ledger is reset in case it was filled in part.
    if (text && !engine::FromJson(*text, ledger, &error)) {
        engine::Log::Error("[Store] The books can't be read, and start afresh: {}", error);
        std::filesystem::rename(path, engine::PathBeside(path, "damaged"));
        ledger = {};
    }
    // Set before the event, since its listeners look up products at once and Find returns null
    // until then.
    ready = true;
    OnReady();
}

const Product* LocalStore::Find(std::string_view productId) const
{
    const auto found = products.find(productId);
    return ready && found != products.end() ? &found->second : nullptr;
}

void LocalStore::Buy(const std::string& productId)
{
    const Product* product = Find(productId);
    if (!product || !ask) {
        OnFailed(productId,
                 product ? PurchaseFailure::PurchasingUnavailable : PurchaseFailure::ProductUnavailable);
    } else if (asking) {
        OnFailed(productId, PurchaseFailure::ExistingPurchasePending);
    } else {
        // Set before asking, because the answer may come within the call, and cleared before
        // Settle, so that a listener may order again.
        asking = true;
        ask(*product, [this, product](bool buys) {
            asking = false;
            Settle(*product, buys);
        });
    }
}

void LocalStore::Settle(const Product& product, bool buys)
{
    if (!buys) {
        OnFailed(product.id, PurchaseFailure::UserCancelled);
        return;
    }
    Ledger changed = ledger;
    Entry& entry = changed.entries.emplace_back();
    entry.id = engine::NewId();
    entry.productId = product.id;
    // Copied as a plain transaction, without the mark that only the books need.
    const Transaction paid = entry;
    try {
        Write(changed);
    } catch (const std::exception& error) {
        engine::Log::Error("[Store] {} isn't sold, since the books can't be written: {}", product.id,
                           error.what());
        OnFailed(product.id, PurchaseFailure::Unknown);
        return;
    }
    // Announced only once it is on disk; otherwise something could be given for a payment that the
    // books don't know after a restart.
    OnPaid(paid);
}

void LocalStore::Confirm(const std::string& transactionId)
{
    Ledger changed = ledger;
    for (Entry& entry : changed.entries) {
        entry.confirmed |= entry.id == transactionId;
    }
    // An entry whose product is no longer listed doesn't count as lasting and goes as well.
    std::erase_if(changed.entries, [this](const Entry& entry) { return entry.confirmed && !Lasts(entry); });
    try {
        Write(changed);
    } catch (const std::exception& error) {
        // It comes again at the next start, and is recognised there.
        engine::Log::Error("[Store] A confirmation couldn't be written: {}", error.what());
    }
}

bool LocalStore::Lasts(const Entry& entry) const
{
    const Product* product = Find(entry.productId);
    return product && product->kind == ProductKind::NonConsumable;
}

std::vector<Transaction> LocalStore::Unconfirmed() const
{
    std::vector<Transaction> found;
    std::ranges::copy_if(ledger.entries, std::back_inserter(found),
                         [](const Entry& entry) { return !entry.confirmed; });
    return found;
}

std::vector<Transaction> LocalStore::Lasting() const
{
    std::vector<Transaction> found;
    // Asks for confirmed entries only, so that no entry is in both this list and Unconfirmed.
    std::ranges::copy_if(ledger.entries, std::back_inserter(found),
                         [this](const Entry& entry) { return entry.confirmed && Lasts(entry); });
    return found;
}

void LocalStore::Forget(std::string_view productId)
{
    Ledger changed = ledger;
    std::erase_if(changed.entries, [=](const Entry& entry) { return entry.productId == productId; });
    // A failure to write isn't caught here, but reaches the caller with the ledger unchanged.
    Write(changed);
}

void LocalStore::Write(const Ledger& changed)
{
    engine::WriteFile(path, engine::ToJson(changed));
    ledger = changed;
}

} // namespace shop
