/*
 * Defines the wallets of a save and the amounts that prices and offers carry. BaseCurrencyModel
 * pairs what is there now with all that was earned, in whole numbers or in Number, and the wallets
 * derive from it. A derived record with fields of its own calls the base's Describe first, which
 * puts both sets of keys side by side. PlanetCurrency and GlobalCurrency keep an older layout
 * readable.
 */
#pragma once

#include "core/save/record_list.h"
#include "core/types/currency_type.h"
#include "engine/data/fields.h"
#include "foundation/number/number.h"

#include <limits>

namespace core {

/// Whole-numbered wallets stop at the end of their range by themselves.
template <class Amount>
inline constexpr engine::NoRange WalletRange;
// Under the usual range a balance of 1'500'000'000 would be cut to 1'000'000'000 on loading. With
// this one only negative amounts change, and become 0.
template <>
inline constexpr engine::Within<int> WalletRange<int> = {0, std::numeric_limits<int>::max()};

template <class Amount>
struct BaseCurrencyModel {
    Amount totalEarned{};
    Amount current{};

    static void Describe(auto& self, auto& fields)
    {
        // For Number this passes NoRange, which the range check takes as the usual range of that
        // type.
        fields("totalEarned", self.totalEarned, WalletRange<Amount>);
        fields("current", self.current, WalletRange<Amount>);
    }
};

// Types of their own, so that one currency's wallet can't be passed for another's by mistake.
struct HardCurrencyModel : BaseCurrencyModel<int> {};
struct AdCurrencyModel : BaseCurrencyModel<int> {};
struct SkillCurrencyModel : BaseCurrencyModel<int> {};
struct SoftCurrencyModel : BaseCurrencyModel<foundation::Number> {};

struct ArtifactResourcesWalletModel : BaseCurrencyModel<int> {
    ArtifactResource resource = ArtifactResource::Water;

    static void Describe(auto& self, auto& fields)
    {
        // Without this call the amounts would be missing, since this Describe hides the base's.
        BaseCurrencyModel::Describe(self, fields);
        fields("resource", self.resource);
    }
};

struct ArtifactResourcesModel {
    // Nothing here keeps a resource from having two wallets.
    RecordList<ArtifactResourcesWalletModel> walletModels;

    static void Describe(auto& self, auto& fields) { fields("walletModels", self.walletModels); }
};

struct PiggyBankModel : BaseCurrencyModel<int> {
    static constexpr int StartAmount = 600;

    int level = 0;
    int currentReward = StartAmount; // read only by migrations of old saves

    // A new bank counts its 600 as earned too, so both amounts start equal.
    PiggyBankModel() : BaseCurrencyModel{StartAmount, StartAmount} {}
    // Returns the new level: the first call gives 1.
    int IncreaseLevel() { return ++level; }

    static void Describe(auto& self, auto& fields)
    {
        BaseCurrencyModel::Describe(self, fields);
        fields("level", self.level);
        fields("currentReward", self.currentReward);
    }
};

/// An amount of a whole-numbered currency, as prices in settings and saved offers have it.
struct SerializableCurrency {
    CurrencyType currencyType = CurrencyType::Soft;
    // Has no wallet range, so in a save it stops at a billion.
    int value = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("currencyType", self.currencyType);
        fields("value", self.value);
    }
};

struct SerializableOfferCurrency : SerializableCurrency {
    float discount = 0;

    static void Describe(auto& self, auto& fields)
    {
        SerializableCurrency::Describe(self, fields);
        fields("discount", self.discount);
    }
};

/// The soft currency when each planet had its own. Only migrations read it.
struct PlanetCurrency {
    int planet = 0;
    foundation::Number currency;

    static void Describe(auto& self, auto& fields)
    {
        fields("planet", self.planet);
        fields("currency", self.currency);
    }
};

struct GlobalCurrency {
    foundation::Number totalEarned;
    std::vector<PlanetCurrency> hangars;

    /// There was only ever one entry that counted: the first.
    foundation::Number GetPlanetCurrency(int /*planet*/) const
    {
        // The planet is ignored: with entries for 3 and then 1, asking for 1 gives the amount of
        // 3.
        return hangars.empty() ? foundation::Number::Zero : hangars.front().currency;
    }

    static void Describe(auto& self, auto& fields)
    {
        fields("TotalEarned", self.totalEarned);
        fields("hangars", self.hangars);
    }
};

} // namespace core
