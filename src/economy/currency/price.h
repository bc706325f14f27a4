#pragma once

#include "core/save/reward_models.h"

namespace economy {

enum class PriceType { Free, Currency, Ad, IAP };

/// The price of what can also be free, paid by watching an ad or bought in the store.
struct Price {
    PriceType type = PriceType::Free;
    core::CurrencyRewardModel currency; // only where the type says so

    static void Describe(auto& self, auto& fields)
    {
        fields("type", self.type);
        fields("currency", self.currency);
    }
};

} // namespace economy
