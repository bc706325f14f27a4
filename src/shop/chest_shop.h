#pragma once

#include "shop/sale.h"

#include <vector>

namespace shop {

/// The chests of leader cards, from the smallest on.
std::vector<Sale> Chests();
/// How many cards the chest holds for this player.
int CardsIn(std::string_view boxId);
/// The least that a card costs when chance picks its leader.
float CardPriceInChests();

} // namespace shop
