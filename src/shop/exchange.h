#pragma once

#include "shop/sale.h"

#include <string>
#include <vector>

namespace shop {

/// One of the player's currencies for another. Soft currency is given in seconds of production.
struct CurrencyExchange {
    std::string id;
    core::CurrencyType priceType = core::CurrencyType::Hard;
    int priceAmount = 0;
    core::CurrencyType payoutType = core::CurrencyType::Soft;
    int payoutAmount = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("id", self.id);
        fields("priceType", self.priceType);
        fields("priceAmount", self.priceAmount);
        fields("payoutType", self.payoutType);
        fields("payoutAmount", self.payoutAmount);
    }

    /// Above 0 for coins: so many seconds of work.
    int Seconds() const;
    /// At the production of this moment, in the currency of the hangar on screen.
    economy::Currency Payout() const;
    Sale ToSale() const;
};

/// The rates of today.
const std::vector<CurrencyExchange>& CurrencyExchanges();

} // namespace shop
