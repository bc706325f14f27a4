/*
 * Declares the shop's analytics events, plain functions without state between calls; the caller
 * decides when something has happened and reports it once.
 */
#pragma once

#include "core/types/currency_type.h"
#include "economy/currency/currency.h"

#include <string>
#include <string_view>

namespace shop::Analytics {

void ShopOpen();
void ShopItemClick(std::string_view productId);

// Holds views, not copies: the strings behind them must live until the event function returns.
// Fields that an event doesn't send can keep their defaults.
struct Product {
    std::string_view id;
    std::string_view transactionId;
    std::string_view receipt;
    double payout = 0;
};
void ShopTransactionResult(const Product& product, std::string_view result, std::string_view source);
// The result is "success" unless told otherwise, so a failed purchase has to name its own.
void ItemTransactionResult(std::string_view itemId, core::CurrencyType currency,
                           std::string_view result = "success");
void BundlePurchased(const Product& product, std::string_view type);

void DailyBatteryPurchase(std::string_view itemId, const economy::Currency& price);
void MysteryBatteryPurchase(std::string_view itemId);
void BatteryPurchase(std::string_view itemId, std::string_view source);

void LeaderDailyPurchased(std::string_view leaderId, int amount);
void LeaderMysteryPurchased(std::string_view leaderId);
void LeaderCardPurchased(std::string_view leaderId, int amount, std::string_view source);

void ShopOffer(std::string_view offer, bool accepted);
void BadgeClick(std::string_view offer);

} // namespace shop::Analytics
