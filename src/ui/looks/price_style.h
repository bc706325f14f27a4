#pragma once

#include "core/types/currency_type.h"

#include <string_view>

namespace ui {

/// The style of buttons that cost this currency.
std::string_view PriceStyle(core::CurrencyType type);

} // namespace ui
