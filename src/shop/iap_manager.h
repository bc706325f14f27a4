#pragma once

#include "core/save/custom_properties.h"
#include "core/save/reward_models.h"
#include "engine/base/ref.h"
#include "shop/purchase_history.h"
#include "shop/store.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace shop {

/// Sells for real money: sends the player to the store, and gives him what he has paid for, exactly once,
/// whenever the game may end in between.
class IAPManager : public engine::Trackable {
public:
    /// Gives what was paid for. Called once.
    using Grant = std::function<void()>;
    /// Works out what a purchase brings. Throws when that can't be said: then nothing has been given, and the
    /// payment comes again at the next start.
    using Fulfiller = std::function<Grant(const Product&, core::IAPPurchaseHistory&)>;
    /// Saves the game, and calls back once that is on disk; never when it failed.
    using Saver = std::function<void(std::function<void()> onDisk)>;

    IAPManager(IStore& store, core::IAPModel& model, Saver save);

    /// For the products whose ids begin so; the longest beginning counts.
    void SetFulfiller(std::string_view beginning, Fulfiller fulfiller);
    /// Hears of payments from now on, and of those that an earlier run has left. Once everybody is there who
    /// has something to give.
    void Start();

    /// The store has told its products and prices.
    bool IsIAPInitialized() const { return store.IsReady(); }
    /// And can be reached.
    bool IsAvailable() const;
    /// None when the store doesn't sell that.
    const Product* GetProduct(std::string_view id) const { return store.Find(id); }
    /// False for what is switched off from afar, and for what one buys once and for all as soon as it is
    /// ordered: a payment may take days.
    bool IsOnSale(std::string_view productId) const;

    /// What the history keeps of a purchase beside its product.
    struct Details {
        IAPSource source = IAPSource::Shop;
        std::string bundle{}; ///< the bundle's instance, for those
        core::CustomProperties properties{};
    };
    /// The store asks the player. One of the events tells what came of it; a change of mind is none.
    void Buy(const std::string& productId, Details details);

    engine::Event<> OnIAPInitialized;
    engine::Event<const std::string&> OnIAPBought; // with the product's id
    /// The player has spent money; long ago if it is restored, which is what comes back with a new save.
    engine::Event<const Product&, bool> OnPaid;
    engine::Event<const std::string&, PurchaseFailure> OnIAPFailed;

    /// Something was bought for game money.
    void BuyItem(const std::string& itemId);
    engine::Event<const std::string&> OnItemBought;

    /// Comes with the first purchase that goes through.
    bool IsFirstPurchase() const { return !history.HasBoughtAnything(); }
    static const core::GenericRewardModel& FirstPurchaseReward();

    PurchaseHistory& History() { return history; }

private:
    void HandleReady();
    void Complete(const Transaction& paid);
    void Restore(const Transaction& owned);
    void Fail(const std::string& productId, PurchaseFailure reason);
    Grant Prepare(const Product& product, core::IAPPurchaseHistory& entry) const;
    void ConfirmOnceOnDisk(const std::string& transactionId);
    void PayFirstPurchaseBonus() const;

    IStore& store;
    PurchaseHistory history;
    Saver save;
    std::map<std::string, Fulfiller, std::greater<>> fulfillers; // a longer beginning before a shorter one
    engine::Subscriptions listening;
};

/// Products and items that are taken out of the shop from afar.
struct IAPDisableList {
    std::vector<std::string> entries;

    static void Describe(auto& self, auto& fields) { fields("entries", self.entries); }
};
bool IsSwitchedOff(std::string_view id);

} // namespace shop
