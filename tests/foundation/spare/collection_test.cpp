/*
 * Checks the helpers for sequences, lists, sets and enum values mainly at their edges: ties, empty
 * input, indices out of range, repeated elements and NaN. Where chance is involved,
 * TestRandomProvider hands out the numbers queued in it and then the lowest possible, so that each
 * pick can be worked out beforehand. It also counts its draws, which shows when a helper asks for
 * none.
 */
#include "foundation/spare/enum_values.h"
#include "foundation/spare/lists.h"
#include "foundation/spare/sequences.h"
#include "foundation/test_providers.h"

#include <doctest/doctest.h>

#include <cmath>
#include <list>
#include <map>
#include <set>
#include <string>

using namespace foundation;

using Ints = std::vector<int>;

TEST_CASE("the first of equal extremes wins")
{
    const Ints keys{3, 7, 7, 2};
    // Addresses are compared, as the two sevens are equal by value: the one at index 1 must win
    // over the one at index 2.
    CHECK(&MaxBy(keys, std::identity()) == &keys[1]);
    CHECK(MaxIndexBy(keys, std::identity()) == 1);
    CHECK(MinIndexBy(Ints{5, 1, 1}, std::identity()) == 1);
    CHECK(MinIndexBy(std::vector{2.0, std::nan(""), 1.0}, std::identity()) == 1);
    CHECK(MaxIndexBy(std::vector{std::nan(""), 1.0}, std::identity()) == 1);

    const Ints none;
    // MaxBy refers to an element of the list, so an empty one leaves it nothing to return and it
    // throws. The others answer with -1 or a default value.
    CHECK_THROWS_WITH(MaxBy(none, std::identity()), "The source sequence is empty.");
    CHECK(MaxIndexBy(none, std::identity()) == -1);
    CHECK(MinByOrDefault(none, std::identity()) == 0);
    CHECK(MaxOrDefault(std::vector<engine::TimeSpan>()) == engine::TimeSpan::Zero);
}

TEST_CASE("elements at or before the end")
{
    const std::list<int> items{1, 2, 3};
    CHECK(ElementAtOrLast(items, 1) == 2);
    CHECK(ElementAtOrLast(items, 10) == 3);
    CHECK_THROWS_AS(ElementAtOrLast(items, -1), std::out_of_range);
    // An index past the end means the last element, but an empty list has none, so this throws
    // too.
    CHECK_THROWS_AS(ElementAtOrLast(Ints(), 5), std::logic_error);
    CHECK(TakeLast(items, 2) == Ints{2, 3});
    CHECK(TakeLast(items, 5) == Ints{1, 2, 3});
    CHECK(TakeLast(items, -1).empty());
}

TEST_CASE("random picks")
{
    TestRandomProvider random;
    random.numbers = {1};
    const Ints items{10, 20, 30, 40};
    // The filter leaves 30 and 40, and the queued 1 picks the second of them.
    CHECK(Random(
              items, [](int i) { return i > 20; }, random) == 40);
    const std::vector<const int*> pointers{&items[0], nullptr};
    random.numbers = {1};
    // The queued 1 points at the null entry, so the first element is taken instead.
    CHECK(RandomOrFirst(pointers, random) == &items[0]);
    random.draws = 0;
    CHECK(RandomOrDefault(Ints(), random) == 0);
    CHECK(random.draws == 0);
    // Five are wanted but only three differ, so three come back. Two draws are enough for them.
    CHECK(TakeRandomUnique(Ints{7, 7, 8, 9}, 5, random) == Ints{7, 8, 9});
    CHECK(random.draws == 2);
}

TEST_CASE("sums, keys and sets")
{
    CHECK(SumMultipliers(Ints{1, 2, 3}, [](int i) { return i * 1.0f; }) == 5);
    CHECK(Multiply(std::vector{2.0f, 0.5f, 3.0f}) == 3);
    // The keys are 1, 2, 1 and 2, and the first element of each key stays.
    CHECK(DistinctBy(Ints{11, 22, 31, 12}, [](int i) { return i % 10; }) == Ints{11, 22});
    // Repeats are not counted: a single 1 answers for both.
    CHECK(ContainsAll(Ints{1}, Ints{1, 1}));
    CHECK_FALSE(ContainsAll(Ints{1}, Ints{1, 2}));
    CHECK(AreEqual(Ints{1, 2}, std::list<int>{1, 2}));
    CHECK_FALSE(AreEqual(AsSingleEnumerable(1), Ints{1, 2}));
    // Two separate pointers are equal when what they point at is equal. A null one differs from
    // one that holds a value.
    CHECK(AreEqual(std::make_shared<int>(4), std::make_shared<int>(4)));
    CHECK_FALSE(AreEqual(std::make_shared<int>(4), std::shared_ptr<int>()));
    CHECK(ToFormattedString(std::map<int, int>{{1, 5}, {2, 6}}, [](int i) { return std::to_string(i); }) ==
          "{1 = 5}, {2 = 6}");
}

TEST_CASE("a set is shown to others and compared with lists")
{
    using View = ReadOnlySet<std::set<int>>;
    std::set<int> regions{1, 2};
    const View view(regions);
    // The view was made before this insertion and still counts three, so it looks at the set
    // itself and holds no copy.
    regions.insert(3);
    CHECK(view.Count() == 3);
    CHECK(View::FromHashSet(Ints{5, 6, 5}).Count() == 2);

    struct Row {
        Ints other;
        bool subset, superset, overlaps;
    };
    // Each row says how the view, now 1, 2 and 3, relates to the other list. The proper relations
    // and equality follow from subset and superset: the first row is both, so it is equal in spite
    // of its repeated 1, and neither relation is proper. The empty list is contained in the view
    // but shares nothing with it.
    for (const auto& [other, subset, superset, overlaps] : {
             Row{{3, 2, 1, 1}, true, true, true},
             Row{{1, 2, 3, 4}, true, false, true},
             Row{{1, 1}, false, true, true},
             Row{{}, false, true, false},
             Row{{1, 4}, false, false, true},
         }) {
        CAPTURE(other);
        CHECK(view.IsSubsetOf(other) == subset);
        CHECK(view.IsSupersetOf(other) == superset);
        CHECK(view.IsProperSubsetOf(other) == (subset && !superset));
        CHECK(view.IsProperSupersetOf(other) == (superset && !subset));
        CHECK(view.SetEquals(other) == (subset && superset));
        CHECK(view.Overlaps(other) == overlaps);
    }
}

TEST_CASE("lists lose and change their elements")
{
    TestRandomProvider random;
    Ints items{2, 3, 4, 1};
    // With nothing queued the draw is 0, so the 2 goes and the last element, 1, moves into its
    // place. RemoveRandomKeepOrder below closes the gap by shifting instead.
    CHECK(RemoveRandom(items, random) == 2);
    CHECK(items == Ints{1, 3, 4});
    CHECK(RemoveRandomKeepOrder(items, random) == 1);
    CHECK(items == Ints{3, 4});
    SwapRemove(items, 1);
    CHECK(Pop(items) == 3);
    CHECK_THROWS_AS(Pop(items), std::out_of_range);
    CHECK_THROWS_AS(SwapRemove(items, 0), std::out_of_range);
    CHECK_THROWS_AS(RemoveRandom(items, random), std::out_of_range);

    const Ints searched{1, 2, 3, 2};
    const auto isTwo = [](int i) { return i == 2; };
    CHECK(FindIndex(searched, isTwo) == 1);
    CHECK(FindLastIndex(searched, isTwo) == 3);
    CHECK(IndexOf(searched, 9) == -1);
    // NaN is found although it does not equal itself under ==.
    CHECK(Contains(std::vector{1.0, std::nan("")}, std::nan("")));

    enum class Signed { Below = -2, None = 0, One = 1 };
    // The negative value comes after the others, not before them.
    CHECK(EnumUtils::GetValues<Signed>() == std::vector{Signed::None, Signed::One, Signed::Below});

    std::vector<std::string> merged{"A1", "B1"};
    // Elements match by their first letter: B2 takes the place of B1, while C2 and C3 match
    // nothing in the old list and are both appended, though they share a letter.
    Replace(merged, {"B2", "C2", "C3"}, EqualityComparer{[](const std::string& s) { return s[0]; }});
    CHECK(merged == std::vector<std::string>{"A1", "B2", "C2", "C3"});
}
