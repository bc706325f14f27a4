#pragma once

#include "shop/store.h"

#include <string>

namespace ui {

/// What is sold for real money, as the player sees it.
std::string ProductName(const shop::Product& product);
std::string ProductPicture(const shop::Product& product);

} // namespace ui
