#pragma once

#include "engine/base/date_time.h"
#include "foundation/random/choice.h"

#include <algorithm>
#include <iterator>
#include <vector>

/// Offers that change every day, by the clock on the player's wall.
namespace shop::Rotation {

// How many offers of the day aren't drawn again, and how many days' worth of the others.
inline constexpr std::size_t RememberedSpecials = 2;
inline constexpr std::size_t RememberedRotations = 2;

/// Its time is up; also when somebody has set back the clock, so that it would go on beyond the next
/// midnight.
bool IsOver(const engine::DateTime& end);
/// Goes on from the last end in steps of that many seconds, and never beyond the next midnight.
engine::DateTime NextEnd(const engine::DateTime& lastEnd, double duration);

/// Keeps the newest so many.
template <class List>
void Remember(List& history, typename List::value_type shown, std::size_t most)
{
    history.push_back(std::move(shown));
    while (history.size() > most) {
        history.erase(history.begin());
    }
}

/// One of those that pass, else any of them. There must be one.
template <class T, class Test>
const T& Draw(const std::vector<T>& pool, Test isFresh)
{
    std::vector<const T*> fresh;
    for (const T& one : pool) {
        if (isFresh(one)) {
            fresh.push_back(&one);
        }
    }
    return fresh.empty() ? foundation::Random(pool) : *foundation::Random(fresh);
}

} // namespace shop::Rotation
