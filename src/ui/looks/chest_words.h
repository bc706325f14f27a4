#pragma once

#include "shop/chest_shop.h"

#include <string>

namespace ui {

/// What is in a chest: "150 leader cards and a battery". Where its picture says whose cards they are, `cards`
/// is a shorter term.
std::string ChestWords(const shop::ChestContents& contents,
                       const char* cards = "Main/special_offer_leader_cards");

} // namespace ui
