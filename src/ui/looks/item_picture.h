#pragma once

#include "core/currency_type.h"

#include <string>
#include <string_view>

namespace economy {
class Reward;
}

namespace ui {

/// The picture of a catalogue item, of a resource, of a currency.
std::string ItemPicture(std::string_view itemId);
std::string ResourcePicture(core::ArtifactResource resource);
std::string CurrencyPicture(core::CurrencyType currency);
/// From 96 units on: the real thing instead of its sign.
std::string LargeCurrencyPicture(core::CurrencyType currency);
/// Of what a reward is going to give, whichever kind that is.
std::string RewardPicture(const economy::Reward& reward);

} // namespace ui
