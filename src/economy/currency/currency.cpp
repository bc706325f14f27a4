#include "economy/currency/currency.h"

#include "core/by_type.h"
#include "economy/currency/wallets.h"
#include "economy/game_context.h"
#include "foundation/format/value_format.h"
#include "foundation/text/localized_text.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

namespace economy {

using core::CurrencyType;
using core::HangarId;
using foundation::Number;

namespace {

// Calls use(wallet, amount) with the player's wallet of that type.
template <class Result, class Use>
Result WithWallet(const Currency& currency, Result none, Use&& use)
{
    auto& player = core::Get<Wallets>();
    switch (currency.type) {
    case CurrencyType::Soft:
        return use(player.softCurrencyWallet, currency.value);
    case CurrencyType::SeasonSoft:
        return use(player.seasonSoftCurrencyWallet, currency.value);
    case CurrencyType::Hard:
        return use(player.hardCurrencyWallet, currency.IntValue());
    case CurrencyType::Ad:
        return use(player.adCurrencyWallet, currency.IntValue());
    case CurrencyType::Skill:
        return use(player.skillCurrencyWallet, currency.IntValue());
    case CurrencyType::Resource:
        break;
    }
    return none;
}

} // namespace

std::string CoinText(const Number& coins)
{
    return coins.ToNiceString();
}

bool Currency::CanSpend() const
{
    return WithWallet(*this, false, [](auto& wallet, auto amount) { return wallet.CanSpend(amount); });
}

bool Currency::Spend(const SourcePosition& position) const
{
    return WithWallet(*this, false,
                      [&](auto& wallet, auto amount) { return wallet.Spend(amount, position); });
}

void Currency::Earn(CurrencyEarnSource source, const SourcePosition& position) const
{
    WithWallet(*this, 0, [&](auto& wallet, auto amount) { return wallet.Earn(amount, source, position), 0; });
}

void Currency::EarnSilent(CurrencyEarnSource source, const SourcePosition& position) const
{
    WithWallet(*this, 0,
               [&](auto& wallet, auto amount) { return wallet.EarnSilent(amount, source, position), 0; });
}

Currency Currency::AsAbsolute() const
{
    const GameContext& game = Context();
    if (type == CurrencyType::Soft) {
        Number production;
        for (const HangarId hangar : game.availableHangars()) {
            production += game.productionPerSecond(hangar);
        }
        return {value * production, type};
    }
    if (type == CurrencyType::SeasonSoft) {
        // Before the next rocket has its first crews, what the last one's earned counts.
        const auto hangar = game.seasonHangar();
        Number production;
        for (int i = hangar ? hangar->hangar : -1; i >= 0 && production == Number::Zero; --i) {
            production = game.productionPerSecond(HangarId(hangar->planet, i));
        }
        return {value * production, type};
    }
    return *this;
}

Currency Currency::AsPrize() const
{
    constexpr Number leastCoins{100};
    Currency prize = AsAbsolute();
    if ((type == CurrencyType::Soft || type == CurrencyType::SeasonSoft) && value > Number::Zero) {
        prize.value = std::max(prize.value, leastCoins);
    }
    return prize;
}

std::string Currency::ToFormattedString() const
{
    switch (type) {
    case CurrencyType::Soft:
    case CurrencyType::SeasonSoft:
        return CoinText(value);
    case CurrencyType::Resource:
        return {};
    default:
        return foundation::NumberFormatter::ToSpacedThousandString(IntValue());
    }
}

std::string Currency::ToString() const
{
    return foundation::LocalizedText("Main/currency_amount_generic")
        .Format(ToFormattedString(), LocalizedName());
}

std::string Currency::GetLocalizedName(CurrencyType type)
{
    switch (type) {
    case CurrencyType::Soft:
        return foundation::Translate("Main/soft_currency");
    case CurrencyType::SeasonSoft:
        return foundation::Translate("Main/event_currency");
    case CurrencyType::Hard:
        return foundation::Translate("Main/shop_screen_star_credits_category_title");
    case CurrencyType::Ad:
        return foundation::Translate("Main/ad_currency");
    case CurrencyType::Skill:
        return foundation::Translate("Main/skill_currency");
    case CurrencyType::Resource:
        break;
    }
    return {};
}

std::string ToLocalizedString(core::ArtifactResource resource)
{
    const int number = static_cast<int>(resource);
    return number < 0 || number >= core::ArtifactResourceCount
               ? std::string()
               : foundation::Translate(fmt::format("Main/resource_description_{:02}", number));
}

} // namespace economy
