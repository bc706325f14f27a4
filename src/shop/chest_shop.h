#pragma once

#include "shop/sale.h"

#include <vector>

namespace shop {

/// The chests of leader cards, from the smallest on.
std::vector<Sale> Chests();
/// What a chest holds for this player, whatever comes up.
struct ChestContents {
    int cards = 0;
    int leaders = 0; ///< different ones, at least
    int batteries = 0;
};
ChestContents ContentsOf(std::string_view boxId);
/// The least that a card costs when chance picks its leader.
float CardPriceInChests();

} // namespace shop
