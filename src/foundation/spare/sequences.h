/*
 * Offers searches, random draws, sums and comparisons over sequences. The MaxBy and MinBy families
 * share one path: FindExtreme returns an iterator, and ElementOrThrow, ElementOrDefault or
 * IndexOrNone turns it into a result and settles what an empty sequence means. The random
 * functions take their provider as a parameter, and those that collect several elements return a
 * new vector and leave the source as it is.
 */
#pragma once

#include "foundation/number/mathp.h"
#include "foundation/random/choice.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <memory>
#include <ranges>
#include <stdexcept>
#include <string>
#include <unordered_set>
#include <utility>
#include <vector>

// What the standard's algorithms lack, for anything that can be walked from its start more than once.

namespace foundation {

namespace detail {

/// NaN lies below every number, so that an odd key can't break an order.
template <class Key>
bool IsBelow(const Key& a, const Key& b)
{
    if constexpr (std::is_floating_point_v<Key>) {
        // Only NaN differs from itself, so the second half holds when a is NaN and b is not. Two
        // NaNs count as equal. Of the keys NaN, 3 and 5 the greatest is 5 and the least is NaN.
        return a < b || (a != a && b == b);
    } else {
        return a < b;
    }
}

/// The first element whose key nothing exceeds, or undercuts; the end of an empty sequence. Asks for each key
/// once.
template <class Range, class Selector>
auto FindExtreme(Range& items, Selector& selector, bool isMax)
{
    auto best = std::ranges::begin(items);
    const auto end = std::ranges::end(items);
    if (best == end) {
        return best;
    }
    auto bestKey = std::invoke(selector, *best);
    for (auto item = std::next(best); item != end; ++item) {
        auto key = std::invoke(selector, *item);
        // Both comparisons are strict, so a later equal key doesn't replace the best: for the keys
        // 4, 7, 7 the greatest is at index 1.
        if (isMax ? IsBelow(bestKey, key) : IsBelow(key, bestKey)) {
            best = item;
            bestKey = std::move(key);
        }
    }
    return best;
}

template <class Range>
decltype(auto) ElementOrThrow(Range& items, std::ranges::iterator_t<Range> found)
{
    if (found == std::ranges::end(items)) {
        throw std::logic_error("The source sequence is empty.");
    }
    // With decltype(auto) this passes on a reference into the sequence where the iterator gives
    // one, so the sequence must outlive the use of the result.
    return *found;
}

template <class Range>
std::ranges::range_value_t<Range> ElementOrDefault(Range& items, std::ranges::iterator_t<Range> found)
{
    // Returns a value, not a reference, because the default has no place in the sequence. For
    // numbers it is 0, which looks the same as a found 0.
    return found == std::ranges::end(items) ? std::ranges::range_value_t<Range>{} : *found;
}

template <class Range>
int IndexOrNone(Range& items, std::ranges::iterator_t<Range> found)
{
    return found == std::ranges::end(items)
               ? -1
               : static_cast<int>(std::ranges::distance(std::ranges::begin(items), found));
}

} // namespace detail

// The element with the greatest or least key, the first of equals. Without "OrDefault" an empty sequence
// throws std::logic_error; the index is then -1.

template <std::ranges::forward_range Range, class Selector>
decltype(auto) MaxBy(Range&& items, Selector selector)
{
    return detail::ElementOrThrow(items, detail::FindExtreme(items, selector, true));
}
template <std::ranges::forward_range Range, class Selector>
decltype(auto) MinBy(Range&& items, Selector selector)
{
    return detail::ElementOrThrow(items, detail::FindExtreme(items, selector, false));
}
template <std::ranges::forward_range Range, class Selector>
auto MaxByOrDefault(Range&& items, Selector selector)
{
    return detail::ElementOrDefault(items, detail::FindExtreme(items, selector, true));
}
template <std::ranges::forward_range Range, class Selector>
auto MinByOrDefault(Range&& items, Selector selector)
{
    return detail::ElementOrDefault(items, detail::FindExtreme(items, selector, false));
}
template <std::ranges::forward_range Range, class Selector>
int MaxIndexBy(Range&& items, Selector selector)
{
    return detail::IndexOrNone(items, detail::FindExtreme(items, selector, true));
}
template <std::ranges::forward_range Range, class Selector>
int MinIndexBy(Range&& items, Selector selector)
{
    return detail::IndexOrNone(items, detail::FindExtreme(items, selector, false));
}
template <std::ranges::forward_range Range>
auto MaxOrDefault(Range&& items)
{
    // The element serves as its own key, so the rule for NaN applies here too.
    return MaxByOrDefault(items, std::identity());
}
template <std::ranges::forward_range Range>
auto MinOrDefault(Range&& items)
{
    return MinByOrDefault(items, std::identity());
}

template <std::ranges::forward_range Range>
decltype(auto) ElementAtOrLast(Range&& source, int index)
{
    if (index < 0) {
        throw std::out_of_range("index");
    }
    const auto size = std::ranges::distance(source);
    if (size == 0) {
        throw std::logic_error("The source sequence is empty.");
    }
    // An index past the end is cut to the last one: 7 in a sequence of three gives min(7, 2) = 2.
    return *std::ranges::next(std::ranges::begin(source), std::min<std::ptrdiff_t>(index, size - 1));
}

/// One of those for which the selector holds.
template <std::ranges::forward_range Range, class Selector>
    requires std::predicate<Selector&, std::ranges::range_reference_t<Range>>
decltype(auto) Random(Range&& items, Selector selector, IRandomProvider& random = RandomProvider::Instance())
{
    // Gathers iterators instead of copies, so the elements need not be copyable and the choice is
    // made among the originals.
    std::vector<std::ranges::iterator_t<Range>> fitting;
    for (auto item = std::ranges::begin(items); item != std::ranges::end(items); ++item) {
        if (std::invoke(selector, *item)) {
            fitting.push_back(item);
        }
    }
    // Draws one iterator and follows it. The requirement on the selector keeps calls that pass a
    // provider as second argument out of this overload. When nothing fits, the list handed on is
    // empty.
    return *Random(fitting, random);
}
template <std::ranges::forward_range Range>
std::ranges::range_value_t<Range> RandomOrDefault(Range&& items,
                                                  IRandomProvider& random = RandomProvider::Instance())
{
    if (std::ranges::empty(items)) {
        return {};
    }
    return Random(items, random);
}

/// The first one in place of a drawn pointer that points nowhere.
template <std::ranges::forward_range Range>
std::ranges::range_value_t<Range> RandomOrFirst(Range&& items,
                                                IRandomProvider& random = RandomProvider::Instance())
{
    auto drawn = RandomOrDefault(items, random);
    if constexpr (std::equality_comparable_with<decltype(drawn), std::nullptr_t>) {
        // The first element may be null itself and is then returned. An empty sequence of pointers
        // also arrives here as null, and ElementAtOrLast throws std::logic_error.
        return drawn == nullptr ? ElementAtOrLast(items, 0) : drawn;
    } else {
        return drawn;
    }
}

/// Different elements, in the order in which they were drawn; all of them when there are fewer.
template <std::ranges::forward_range Range>
auto TakeRandomUnique(Range&& items, int maxUniqueElements,
                      IRandomProvider& random = RandomProvider::Instance())
{
    using Element = std::ranges::range_value_t<Range>;
    std::vector<Element> rest;
    for (const auto& item : items) {
        // A linear search asks only for ==, not for a hash or an order, but the time grows with
        // the square of the number of different elements.
        if (std::ranges::find(rest, item) == rest.end()) {
            rest.push_back(item);
        }
    }
    std::vector<Element> taken;
    // A maximum of zero or less gives an empty result. From A, A, B with a maximum of 5 the result
    // is A and B in drawn order.
    while (!rest.empty() && static_cast<int>(taken.size()) < maxUniqueElements) {
        // The last one left needs no draw, so the provider isn't asked. Any drawn index must lie
        // below the size, as it is used unchecked.
        const auto index = rest.size() == 1 ? 0 : random.Range(0, static_cast<int>(rest.size()));
        taken.push_back(std::move(rest[static_cast<std::size_t>(index)]));
        rest.erase(rest.begin() + index);
    }
    return taken;
}

template <std::ranges::input_range Range, class Selector>
float SumMultipliers(Range&& source, Selector selector)
{
    // An empty source returns this 1, which changes nothing as a factor.
    float sum = 1;
    for (auto&& item : source) {
        sum = Mathp::SumMultipliers(sum, std::invoke(selector, item));
    }
    return sum;
}
template <std::ranges::input_range Range>
float Multiply(Range&& source)
{
    float product = 1;
    for (const float factor : source) {
        product *= factor;
    }
    return product;
}

/// The first element of each key.
template <std::ranges::input_range Range, class Property>
auto DistinctBy(Range&& items, Property property)
{
    std::vector<std::ranges::range_value_t<Range>> distinct;
    // The key type is stripped of references, since a set can't store them; each key is kept as a
    // value of its own.
    std::unordered_set<
        std::remove_cvref_t<std::invoke_result_t<Property&, std::ranges::range_reference_t<Range>>>>
        keys;
    for (auto&& item : items) {
        // insert reports true only for a key not seen before, so elements with the keys 1, 2, 1
        // give the first two, in source order.
        if (keys.insert(std::invoke(property, item)).second) {
            distinct.push_back(item);
        }
    }
    return distinct;
}

template <std::ranges::forward_range RangeA, std::ranges::input_range RangeB>
bool ContainsAll(RangeA&& a, RangeB&& b)
{
    // Each element of b needs a match in a, but equal ones may share it: 1, 2 contains all of 2,
    // 2. An empty b gives true.
    return std::ranges::all_of(
        b, [&a](const auto& item) { return std::ranges::find(a, item) != std::ranges::end(a); });
}

template <std::ranges::forward_range Range>
auto TakeLast(Range&& source, int count)
{
    const auto size = std::ranges::distance(source);
    // Five elements and a count of 2 skip 3. A count of 9 would skip -4 and is raised to 0, which
    // takes everything; a negative count skips all five.
    const auto skipped = std::clamp<std::ptrdiff_t>(size - count, 0, size);
    return std::vector<std::ranges::range_value_t<Range>>(
        std::ranges::next(std::ranges::begin(source), skipped), std::ranges::end(source));
}

template <std::ranges::input_range Range>
auto ToHashSet(Range&& items)
{
    return std::unordered_set<std::ranges::range_value_t<Range>>(std::ranges::begin(items),
                                                                 std::ranges::end(items));
}

/// One thing, for who takes a sequence.
template <class T>
auto AsSingleEnumerable(T item)
{
    // The view owns the moved item, so it stays valid after the argument is gone.
    return std::views::single(std::move(item));
}

/// Whether two pointers lead to equal things, or both nowhere.
template <class T>
bool AreEqual(const std::shared_ptr<T>& a, const std::shared_ptr<T>& b)
{
    // The first test settles the same object and two nulls without comparing contents; the second
    // keeps a single null from being followed.
    return a == b || (a && b && *a == *b);
}
template <std::ranges::input_range RangeA, std::ranges::input_range RangeB>
bool AreEqual(const RangeA& a, const RangeB& b)
{
    // Order and length count: 1, 2 differs from 2, 1.
    return std::ranges::equal(a, b);
}

/// For messages: {1 = a}, {2 = b}. Takes any map whose keys and values can be put into a text.
template <class Map, class ToText>
std::string ToFormattedString(const Map& map, ToText toText)
{
    std::string text;
    for (const auto& [key, value] : map) {
        // The text is empty only before the first entry, which therefore gets no comma. An empty
        // map gives an empty text, without braces.
        text += (text.empty() ? "{" : ", {") + std::string(toText(key)) + " = " + std::string(toText(value)) +
                "}";
    }
    return text;
}

} // namespace foundation
