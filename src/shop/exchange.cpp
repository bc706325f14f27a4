/*
 * Offers currency for currency as sales, from a remote list or the game's own. What coins are paid
 * out depends on the hangar on screen, so the payout is worked out when asked for.
 */
#include "shop/exchange.h"

#include "economy/analytics.h"
#include "economy/game_context.h"
#include "economy/tables/database_assets.h"
#include "services/remote_config/remote_config_object.h"

namespace shop {

using core::CurrencyType;
using economy::Currency;

namespace {

struct ExchangeSettings {
    static constexpr std::string_view Path = "CurrencyExchangeSettings";
    std::vector<CurrencyExchange> currencyExchanges;

    static void Describe(auto& self, auto& fields) { fields("currencyExchanges", self.currencyExchanges); }
};

services::RemoteConfigObject<ExchangeSettings> ExchangeOverride{"currencyExchangeSettings"};

bool IsCoins(CurrencyType type)
{
    return type == CurrencyType::Soft || type == CurrencyType::SeasonSoft;
}

} // namespace

const std::vector<CurrencyExchange>& CurrencyExchanges()
{
    const auto& remote = ExchangeOverride.Value().currencyExchanges;
    // An empty remote list means that there is none, so it can't be used to take all exchanges
    // away.
    return remote.empty() ? economy::JsonDatabase<ExchangeSettings>().currencyExchanges : remote;
}

int CurrencyExchange::Seconds() const
{
    // For coins the amount is itself a number of seconds: 3600 gives 3600 here, but 0 for an
    // exchange into hard currency.
    return IsCoins(payoutType) ? payoutAmount : 0;
}

Currency CurrencyExchange::Payout() const
{
    CurrencyType type = payoutType;
    // Which coins they are follows the hangar on screen, not payoutType; with no hangar there,
    // they are soft ones.
    if (IsCoins(type)) {
        const auto hangar = economy::Context().hangarOnScreen();
        type = hangar && hangar->IsSeasonal() ? CurrencyType::SeasonSoft : CurrencyType::Soft;
    }
    return Currency(payoutAmount, type).AsAbsolute();
}

Sale CurrencyExchange::ToSale() const
{
    return {.id = id,
            .price = Currency(priceAmount, priceType),
            .hardSource = economy::HardCurrencySpentSource::Exchange,
            .adSource = economy::AdCurrencySpentSource::Exchange,
            .grant = [exchange = *this] {
                // Worked out once, at the purchase, so that what is earned, reported and shown is
                // the same even if the player changes hangars before it is shown.
                const Currency payout = exchange.Payout();
                payout.Earn(economy::CurrencyEarnSource::CurrencyExchange);
                economy::Analytics::CurrencyExchangeResult(exchange.id, exchange.priceType, payout.type);
                return [payout] { economy::Context().feedback->ShowCurrency(payout); };
            }};
}

} // namespace shop
