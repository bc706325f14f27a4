#pragma once

#include "core/save/wallet_models.h"
#include "core/types/currency_type.h"
#include "economy/currency/wallet.h"
#include "foundation/number/number.h"

#include <string>

namespace economy {

/// Coins as players read them: in the digits by which a wallet tells whether it can pay.
std::string CoinText(const foundation::Number& coins);

/// An amount of some currency of the running game's player, whichever wallet that is. Artifact resources have
/// wallets of their own: as a Currency they can be neither earned nor spent.
struct Currency {
    Currency(const foundation::Number& amount, core::CurrencyType itsType) : value(amount), type(itsType) {}
    Currency(int amount, core::CurrencyType itsType) : Currency(foundation::Number(amount), itsType) {}
    Currency(const core::SerializableCurrency& currency) : Currency(currency.value, currency.currencyType) {}
    explicit operator core::SerializableCurrency() const { return {type, IntValue()}; }

    foundation::Number value;
    core::CurrencyType type;

    int IntValue() const { return static_cast<int>(value); }

    bool CanSpend() const;
    bool Spend(const SourcePosition& position = {}) const;
    void Earn(CurrencyEarnSource source, const SourcePosition& position = {}) const;
    void EarnSilent(CurrencyEarnSource source, const SourcePosition& position = {}) const;

    /// Rewards give soft currency in seconds of production; this turns it into an amount.
    Currency AsAbsolute() const;
    /// The same for what is given away, which is worth something even to who earns nothing yet.
    Currency AsPrize() const;

    std::string ToFormattedString() const;
    std::string ToString() const; // with the currency's name
    std::string LocalizedName() const { return GetLocalizedName(type); }
    static std::string GetLocalizedName(core::CurrencyType type);
};

/// "Water" and its like in the player's language.
std::string ToLocalizedString(core::ArtifactResource resource);

} // namespace economy
