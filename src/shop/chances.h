#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace shop {

struct Chance {
    std::string itemId;
    double share = 0;
};

/// What can come out of a mystery box, and how likely that is: the strongest batteries first, leaders in the
/// order in which one meets them.
std::vector<Chance> ChancesOf(std::string_view boxId);

} // namespace shop
