#pragma once

#include "core/save/purchase_models.h"

#include <memory>
#include <string>
#include <string_view>

namespace shop {

/// Where a purchase for real money started. Saves and events hold the names.
enum class IAPSource { Unknown, Shop, OfferBadge, Season, MonitoredOffer, Fulfillment };

/// Every attempt to buy something for real money, over the player's saved record.
class PurchaseHistory {
public:
    using Entry = std::shared_ptr<core::IAPPurchaseHistory>;

    explicit PurchaseHistory(core::IAPModel& itsModel) : model(itsModel) {}

    const core::RecordList<core::IAPPurchaseHistory>& All() const { return model.purchaseHistory; }

    Entry Add(const std::string& productId, IAPSource source);
    void Remove(const Entry& entry);
    /// For developers: as if nothing had ever been bought, or that product.
    void Clear() { model.purchaseHistory.clear(); }
    void Clear(std::string_view productId);

    // None when there is no such entry.
    Entry Find(std::string_view transactionId) const;
    Entry NewestUnpaid(std::string_view productId) const;

    bool HasProduct(std::string_view productId) const;
    bool HasBoughtAnything() const;
    /// Forgets what was asked for but never paid.
    void DropUnpaid();

private:
    core::IAPModel& model;
};

bool IsBought(const core::IAPPurchaseHistory& entry);

} // namespace shop
