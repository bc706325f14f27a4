#pragma once

#include "economy/currency/currency.h"
#include "economy/sources.h"

#include <functional>
#include <string>

namespace shop {

/// Something that the shop gives for game money.
struct Sale {
    /// The item's, or the exchange's.
    std::string id;
    economy::Currency price{0, core::CurrencyType::Hard};
    int discount = 0; ///< in percent, as Discount() counts it
    economy::HardCurrencySpentSource hardSource{};
    economy::AdCurrencySpentSource adSource{};
    /// Gives it to the player. What it returns shows it to him, once everything is saved.
    std::function<std::function<void()>()> grant;
};

/// What one saves, in whole percent: never more than is true.
int Discount(int price, int usualPrice);

/// Buys it: all of it happens, or nothing, also when giving it throws. False when it can't be paid.
bool Purchase(const Sale& sale, const economy::SourcePosition& position = {});

} // namespace shop
