/*
 * Checks the seeded random source by its statistics, then the weighted draw, the shuffle and the
 * single pick with a provider whose answers the test sets. That makes the winner of each draw
 * predictable, and the count of draws shows how much chance was used.
 */
#include "foundation/random/choice.h"
#include "foundation/spare/binary_search.h"
#include "foundation/test_providers.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <vector>

using namespace foundation;

TEST_CASE("chance stays within its bounds and repeats from a seed")
{
    RandomProvider random(5);
    int counts[3] = {};
    for (int i = 0; i < 30'000; ++i) {
        // The upper bound is excluded for whole numbers, so -1, 0 and 1 fall into the three
        // counters. For floats both bounds are allowed.
        ++counts[random.Range(-1, 2) + 1];
        const float value = random.Range(2.0f, 3.0f);
        REQUIRE(value >= 2);
        REQUIRE(value <= 3);
    }
    for (const int count : counts) {
        CHECK(count == doctest::Approx(10'000).epsilon(0.05));
    }
    CHECK(random.Range(3, 3) == 3);
    CHECK(random.Range(0, 1) == 0);
    CHECK(random.Range(2.0f, 2.0f) == 2);
    CHECK(RandomProvider(9).Range(0, 1'000'000) == RandomProvider(9).Range(0, 1'000'000));
    CHECK(RandomProvider(9).Range(0, 1'000'000) != RandomProvider(10).Range(0, 1'000'000));
}

TEST_CASE("what has no weight never wins")
{
    struct {
        std::vector<float> weights;
        float value;
        std::ptrdiff_t winner;
    } const cases[] = {{{1, 0, 3}, 0, 0}, {{1, 0, 3}, 0.25f, 2}, {{1, 0, 3}, 0.5f, 2}, {{1, 0, 3}, 1, 2},
                       {{1, 3, 0}, 1, 1}, {{0, 1, 0}, 0, 1},     {{0, 0, 0}, 0.5f, 2}};
    // Weights 1, 0, 3 have running sums 1, 1, 4. A value of 0.25 aims at 1, exactly on the border,
    // and must skip the empty second entry. A value of 1 aims at the total and takes the last
    // entry that has weight.
    for (const auto& [weights, value, winner] : cases) {
        TestRandomProvider random;
        random.value = value;
        const float& drawn = RandomUtils::WeightedRandom(
            weights, [](float w) { return w; }, random);
        // The draw returns a reference into the list, so the distance from its start is the index.
        CHECK(&drawn - weights.data() == winner);
    }
    CHECK_THROWS_AS(RandomUtils::WeightedRandom(std::vector<int>(), [](int) { return 1.0f; }),
                    std::out_of_range);
    const float sums[] = {0, 1, 1, 4};
    // What isn't found gives the complement of the place where it belongs: ~3 is -4.
    CHECK(RandomUtils::BinarySearch(std::span(sums).first(3), 2) == -4);
    CHECK(RandomUtils::BinarySearch(sums, 4) == 3);
}

TEST_CASE("one of several, and all of them in any order")
{
    TestRandomProvider random;
    std::vector<int> items{1, 2, 3, 4};
    Shuffle(items, random);
    // The result fits swapping from the end with index 0 each time: 4231, 3241, 2341. Four items
    // need three draws.
    CHECK(items == std::vector{2, 3, 4, 1});
    CHECK(random.draws == 3);
    random.numbers = {2};
    CHECK(Random(items, random) == 4);

    random.draws = 0;
    // A single item is taken without a draw, which leaves the sequence of a seeded source
    // untouched.
    CHECK(Random(std::vector{5}, random) == 5);
    CHECK(random.draws == 0);
    CHECK_THROWS_AS(Random(std::vector<int>(), random), std::out_of_range);
}
