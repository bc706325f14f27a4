#pragma once

#include "shop/store.h"

#include <string>

namespace ui {

/// What is sold for real money, as the player sees it.
std::string ProductName(const shop::Product& product);
std::string ProductPicture(const shop::Product& product);
/// "2.3x value", for what is worth so much Space Cash; empty when that is no more than usual.
std::string ValueTag(const shop::Product& product, float cash);

} // namespace ui
