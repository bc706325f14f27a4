/*
 * Sends the shop's events to the analytics service. Each function hands Send() a name and a lambda
 * that builds the parameters, so balances, progress and statistics are read when that lambda runs.
 * Lambdas that use arguments hold them by reference, and these are gone once the function has
 * returned, so Send() has to be done with the lambda by then. Shared readings such as Rockets()
 * bring their own keys; the rest are spelled out here.
 */
#include "shop/analytics.h"

#include "economy/player/player.h"
#include "services/analytics/event_values.h"

namespace shop::Analytics {

using namespace services::EventValues;
using services::Parameters;
using services::Send;

void ShopOpen()
{
    Send("StoreOpen", [] {
        return Parameters{HighestHangar(),
                          Rockets(),
                          AdCurrency(),
                          HardCurrency(),
                          {"piggy_balance", core::Get<economy::Player>().piggyBank.CurrentReward()}};
    });
}
void ShopItemClick(std::string_view productId)
{
    Send("StoreItemClick", [&] {
        return Parameters{
            HighestHangar(), Rockets(), AdCurrency(), HardCurrency(), {"product_id", productId}};
    });
}

// Neither the transaction id nor the receipt goes out with this event, so they may stay empty in
// the product.
void ShopTransactionResult(const Product& product, std::string_view result, std::string_view source)
{
    Send("StoreTransactionResult", [&] {
        return Parameters{HighestHangar(),
                          Rockets(),
                          AdCurrency(),
                          HardCurrency(),
                          {"product_id", product.id},
                          {"transaction_result", result},
                          {"source", source},
                          {"product_payout", product.payout}};
    });
}
void ItemTransactionResult(std::string_view itemId, core::CurrencyType currency, std::string_view result)
{
    // The currency goes out as the enumerator's number, so a new order in CurrencyType would
    // change what the event says.
    Send("ItemTransactionResult", [&] {
        return Parameters{HighestHangar(), Rockets(),           {"currency_type", static_cast<int>(currency)},
                          HardCurrency(),  {"item_id", itemId}, {"transaction_result", result}};
    });
}
void BundlePurchased(const Product& product, std::string_view type)
{
    Send("BundlePurchased", [&] {
        // Takes just the value of HighestHangar(), because this event has a key of its own for it.
        return Parameters{{"product_id", product.id},
                          {"transaction_id", product.transactionId},
                          {"receipt", product.receipt},
                          {"highest_planet_id", HighestHangar().value},
                          {"source", type}};
    });
}

// Comes on top of BatteryPurchase(), not in its place. The price is the one after the discount.
void DailyBatteryPurchase(std::string_view itemId, const economy::Currency& price)
{
    Send("DailyBatteryPurchase", [&] {
        return Parameters{{"item_id", itemId}, {"item_price", price.IntValue()}};
    });
}
void MysteryBatteryPurchase(std::string_view itemId)
{
    // The battery shop calls BuyMysteryBattery() before this, and the total is read from the
    // statistics when the event is built.
    Send("MysteryBatteryPurchase", [&] {
        return Parameters{{"item_id", itemId},
                          {"total_mystery_purchases", Statistics().totalMysteryBatteryPurchases}};
    });
}
// The battery shop tells its three kinds of sale apart by the source: "DailyOffer", "MainOffers"
// or "Mystery".
void BatteryPurchase(std::string_view itemId, std::string_view source)
{
    Send("BatteryPurchase", [&] { return Parameters{{"item_id", itemId}, {"item_source", source}}; });
}

void LeaderDailyPurchased(std::string_view leaderId, int amount)
{
    Send("LeaderDailyPurchased", [&] {
        return Parameters{{"leader_id", leaderId}, {"leader_amount", amount}};
    });
}
void LeaderMysteryPurchased(std::string_view leaderId)
{
    Send("LeaderMysteryPurchased", [&] {
        return Parameters{{"leader_id", leaderId},
                          {"total_mystery_purchases", Statistics().totalMysterySuperWorkerPurchases}};
    });
}
void LeaderCardPurchased(std::string_view leaderId, int amount, std::string_view source)
{
    Send("LeaderCardPurchased", [&] {
        return Parameters{{"leader_id", leaderId}, {"leader_amount", amount}, {"item_source", source}};
    });
}

void ShopOffer(std::string_view offer, bool accepted)
{
    Send("ShopOffer", [&] { return Parameters{{"source", offer}, {"accepted", accepted}}; });
}
void BadgeClick(std::string_view offer)
{
    Send("BadgeClick", [&] {
        return Parameters{{"source", offer}, Rockets(), {"highest_region_id", Session().CurrentRegion()}};
    });
}

} // namespace shop::Analytics
