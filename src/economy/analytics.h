#pragma once

#include "core/types/currency_type.h"
#include "economy/sources.h"

#include <string_view>

namespace economy::Analytics {

void HardCurrencySpent(HardCurrencySpentSource source, int amount);
void HardCurrencyEarned(CurrencyEarnSource source, int amount);
void AdCurrencySpent(AdCurrencySpentSource source, int amount);
void AdCurrencyEarned(AdSource source, int amount);
void CurrencyExchangeResult(std::string_view productId, core::CurrencyType from, core::CurrencyType to);

void ItemEarned(std::string_view itemId, ItemSource source);
void ItemConsumed(std::string_view itemId);

} // namespace economy::Analytics
