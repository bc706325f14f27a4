#pragma once

#include "foundation/random/random_provider.h"

#include <iterator>
#include <ranges>
#include <stdexcept>
#include <utility>

namespace foundation {

/// A single element costs no draw. Throws std::out_of_range when there is none.
template <std::ranges::forward_range Range>
decltype(auto) Random(Range&& items, IRandomProvider& random = RandomProvider::Instance())
{
    const auto size = static_cast<int>(std::ranges::distance(items));
    if (size == 0) {
        throw std::out_of_range("Collection needs at least one entry to call Random()");
    }
    return *std::ranges::next(std::ranges::begin(items), size == 1 ? 0 : random.Range(0, size));
}

template <class List>
void Shuffle(List& list, IRandomProvider& random = RandomProvider::Instance())
{
    for (int rest = static_cast<int>(std::size(list)); rest > 1; --rest) {
        std::swap(*(std::begin(list) + random.Range(0, rest)), *(std::begin(list) + rest - 1));
    }
}

} // namespace foundation
