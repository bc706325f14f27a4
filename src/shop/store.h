#pragma once

#include "engine/base/event.h"

#include <string>
#include <string_view>
#include <vector>

namespace shop {

enum class ProductKind { Consumable, NonConsumable, Subscription };

/// Something that is sold for real money.
struct Product {
    std::string id;
    ProductKind kind = ProductKind::Consumable;
    double quantity = 0; // of Space Cash in a pack
    std::string item;    // of the catalogue, for what lasts
    double price = 0;
    std::string priceText; // in the player's own money

    static void Describe(auto& self, auto& fields)
    {
        fields("id", self.id);
        fields("kind", self.kind);
        fields("quantity", self.quantity);
        fields("item", self.item);
        fields("price", self.price);
        fields("priceText", self.priceText);
    }
};

/// The products that the game itself names.
namespace ProductIds {
inline constexpr std::string_view HardCurrencyPack =
    "com.quorvane.cobaltline.hardcurrency.package"; // and a number
inline constexpr std::string_view PiggyBank = "com.quorvane.cobaltline.hardcurrency.piggybank";
inline constexpr std::string_view Bundle = "com.quorvane.cobaltline.bundle"; // and which one
inline constexpr std::string_view RouletteSpin = "com.quorvane.cobaltline.gear";
inline constexpr std::string_view SeasonPass = "com.quorvane.cobaltline.season.pass";
inline constexpr std::string_view PermanentBoost = "com.quorvane.cobaltline.permanent.boost.production";
inline constexpr std::string_view PermanentOfflineBoost = "com.quorvane.cobaltline.permanent.boost.offline";
inline constexpr std::string_view NoAds = "com.quorvane.cobaltline.noads";
} // namespace ProductIds

/// Saves and events hold the names.
enum class PurchaseFailure {
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    Unknown
};

/// One payment.
struct Transaction {
    std::string id;
    std::string productId;
    std::string receipt;

    static void Describe(auto& self, auto& fields)
    {
        fields("id", self.id);
        fields("productId", self.productId);
        fields("receipt", self.receipt);
    }
};

/// The store of the phone that the game runs on. It takes the money; what is paid for, the game gives. Lives
/// as long as the application, and is used on the main thread.
class IStore {
public:
    virtual ~IStore() = default;

    engine::Event<> OnReady;
    engine::Event<const Transaction&> OnPaid;
    engine::Event<const std::string&, PurchaseFailure> OnFailed; // with the product's id
    /// It works on a payment, from true to false, and the player has to wait.
    engine::Event<bool> OnProcessing;

    virtual void Initialize() = 0;
    virtual bool IsReady() const = 0;
    /// None when it doesn't sell that.
    virtual const Product* Find(std::string_view productId) const = 0;

    /// Asks the player for his money. One of the events tells what came of it.
    virtual void Buy(const std::string& productId) = 0;
    /// The player has what he paid for, and that is on disk.
    virtual void Confirm(const std::string& transactionId) = 0;

    /// What was paid but never confirmed, also in earlier runs.
    virtual std::vector<Transaction> Unconfirmed() const = 0;
    /// What was bought once and for all, with whatever save.
    virtual std::vector<Transaction> Lasting() const = 0;
};

} // namespace shop
