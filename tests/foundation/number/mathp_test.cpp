/*
 * Checks how bonuses are combined, how prices are rounded and that animation curves stop at their
 * target.
 */
#include "foundation/number/mathp.h"

#include <doctest/doctest.h>
#include <glm/vec3.hpp>

#include <vector>

using namespace foundation;

TEST_CASE("bonuses add up and 1 is none")
{
    CHECK(Mathp::SumMultipliers(1, 1) == 1);
    CHECK(Mathp::SumMultipliers(2, 1, 3) == 5);
    CHECK(Mathp::SumMultipliers(std::vector<float>()) == 1);
    CHECK(Mathp::SumMultipliers(std::vector{2.0f, 1.0f, 3.0f}) == 5);
    // The running total counts as none when it is 1: 0.5 + 0.5 makes 1, so 1.2 replaces it instead
    // of giving 2.2.
    CHECK(Mathp::SumMultipliers(std::vector{0.5f, 0.5f, 1.2f}) == 1.2f);
}

TEST_CASE("prices are rounded up to multiples of 5")
{
    const std::pair<float, int> prices[] = {{0, 0},       {0.2f, 5}, {4, 5},           {5, 5},        {6, 10},
                                            {10.01f, 15}, {-3, 5},   {0.6f * 100, 60}, {0.1f * 50, 5}};
    for (const auto& [price, rounded] : prices) {
        CAPTURE(price);
        CHECK(Mathp::CeilToMultipleOf5(price) == rounded);
    }
    CHECK(Mathp::CeilToMultipleOf5((1 - 0.4f) * 100) == 60);
    // As floats, this comes out a hair above 5. Rounding up strictly would charge 10, so such an
    // excess must be ignored.
    CHECK(Mathp::CeilToMultipleOf5((1 - 0.9f) * 50) == 5);
}

TEST_CASE("curves end at their target, also after a late frame")
{
    // A late frame can push t beyond 1, and the curve must not run past its end.
    for (const float t : {1.0f, 1.2f, 2.0f}) {
        CHECK(Mathfx::Hermite(0.0f, 10.0f, t) == doctest::Approx(10));
        CHECK(Mathfx::Berp(0.0f, 10.0f, t) == doctest::Approx(10));
    }
    CHECK(Mathfx::Hermite(0.0f, 10.0f, 0.5f) == 5);
    CHECK(Mathfx::Hermite(glm::vec3(0), glm::vec3(10, 20, 30), 0.5f) == glm::vec3(5, 10, 15));
}
