#pragma once

#include "foundation/random/random_provider.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <utility>

// For lists that can be read and written by position. Random picks stand in sequences.h.

namespace foundation {

namespace detail {
template <class List>
auto Place(List& list, int index)
{
    if (index < 0 || index >= static_cast<int>(std::size(list))) {
        throw std::out_of_range("the list has no element " + std::to_string(index));
    }
    return std::begin(list) + index;
}
} // namespace detail

/// Takes the last element away and returns it.
template <class List>
auto Pop(List& list)
{
    auto last = std::move(*detail::Place(list, static_cast<int>(std::size(list)) - 1));
    list.pop_back();
    return last;
}

/// Removes an element at no cost, because the last one takes its place.
template <class List>
void SwapRemove(List& list, int index)
{
    const auto gap = detail::Place(list, index);
    const auto last = std::end(list) - 1;
    if (gap != last) {
        *gap = std::move(*last);
    }
    list.pop_back();
}

template <class List>
auto RemoveRandom(List& list, IRandomProvider& random = RandomProvider::Instance())
{
    const int index = random.Range(0, static_cast<int>(std::size(list)));
    auto removed = *detail::Place(list, index);
    SwapRemove(list, index);
    return removed;
}
template <class List>
auto RemoveRandomKeepOrder(List& list, IRandomProvider& random = RandomProvider::Instance())
{
    const auto place = detail::Place(list, random.Range(0, static_cast<int>(std::size(list))));
    auto removed = std::move(*place);
    list.erase(place);
    return removed;
}

/// What the action adds isn't visited.
template <class List, class Action>
void ForEach(const List& items, Action action)
{
    const std::size_t count = std::size(items);
    for (std::size_t i = 0; i < count; ++i) {
        action(items[i]);
    }
}

// Positions, -1 for none.

template <class List, class Predicate>
int FindIndex(const List& items, Predicate predicate)
{
    const auto found = std::ranges::find_if(items, predicate);
    return found == std::end(items) ? -1 : static_cast<int>(found - std::begin(items));
}
/// Takes anything that can be walked.
template <class List, class Predicate>
int FindLastIndex(List&& items, Predicate predicate)
{
    int last = -1;
    int index = 0;
    for (auto&& item : items) {
        if (std::invoke(predicate, item)) {
            last = index;
        }
        ++index;
    }
    return last;
}
/// Also finds what is no number, which doesn't equal itself.
template <class List, class Item>
int IndexOf(const List& items, const Item& item)
{
    return FindIndex(items, [&item](const auto& each) {
        if constexpr (std::is_floating_point_v<Item>) {
            return each == item || (std::isnan(each) && std::isnan(item));
        } else {
            return each == item;
        }
    });
}
template <class List, class Item>
bool Contains(const List& items, const Item& item)
{
    return IndexOf(items, item) != -1;
}

/// Puts each element of the second list in the place of its equal, else at the end. What was added isn't
/// replaced again.
template <class List, class Equal = std::equal_to<>>
void Replace(List& source, const List& second, Equal equal = {})
{
    const auto count = static_cast<std::ptrdiff_t>(std::size(source));
    for (const auto& item : second) {
        const auto end = std::begin(source) + count;
        const auto found =
            std::find_if(std::begin(source), end, [&](const auto& own) { return equal(own, item); });
        if (found != end) {
            *found = item;
        } else {
            source.push_back(item);
        }
    }
}

/// Compares two values by a key of theirs: for Replace and for keyed containers.
template <class Selector>
struct EqualityComparer {
    Selector selector;

    bool operator()(const auto& a, const auto& b) const
    {
        return std::invoke(selector, a) == std::invoke(selector, b);
    }
    std::size_t operator()(const auto& value) const
    {
        const auto& key = std::invoke(selector, value);
        return std::hash<std::remove_cvref_t<decltype(key)>>()(key);
    }
};

template <class Selector>
EqualityComparer(Selector) -> EqualityComparer<Selector>;

/// Two values as they come: nothing compares or orders them.
template <class T>
struct Range {
    T Min;
    T Max;
};

/// Shows a set to others without letting them change it.
template <class Set>
class ReadOnlySet {
public:
    /// The set has to outlive the view, which shows what is added later too.
    explicit ReadOnlySet(const Set& shown) : set(std::shared_ptr<const Set>(), &shown) {}
    /// A set of its own that nobody can change any more.
    template <class Items>
    static ReadOnlySet FromHashSet(const Items& items)
    {
        return ReadOnlySet(std::make_shared<const Set>(std::begin(items), std::end(items)));
    }

    std::size_t Count() const { return set->size(); }
    bool Contains(const typename Set::key_type& item) const { return set->contains(item); }
    auto begin() const { return set->begin(); }
    auto end() const { return set->end(); }

    // The other side may be any list; what it holds twice counts once.

    template <class Items>
    bool IsSupersetOf(const Items& other) const
    {
        return std::ranges::all_of(other, [this](const auto& item) { return set->contains(item); });
    }
    template <class Items>
    bool IsSubsetOf(const Items& other) const
    {
        return FromHashSet(other).IsSupersetOf(*set);
    }
    template <class Items>
    bool IsProperSupersetOf(const Items& other) const
    {
        return IsSupersetOf(other) && !IsSubsetOf(other);
    }
    template <class Items>
    bool IsProperSubsetOf(const Items& other) const
    {
        return IsSubsetOf(other) && !IsSupersetOf(other);
    }
    template <class Items>
    bool Overlaps(const Items& other) const
    {
        return std::ranges::any_of(other, [this](const auto& item) { return set->contains(item); });
    }
    template <class Items>
    bool SetEquals(const Items& other) const
    {
        return IsSubsetOf(other) && IsSupersetOf(other);
    }

private:
    explicit ReadOnlySet(std::shared_ptr<const Set> own) : set(std::move(own)) {}

    std::shared_ptr<const Set> set;
};

} // namespace foundation
