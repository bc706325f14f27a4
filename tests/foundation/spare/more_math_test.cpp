/*
 * Checks rounding, angles, digits and curves by worked values, chiefly where a formula would
 * divide by zero or leave its range.
 */
#include "foundation/spare/more_math.h"

#include <doctest/doctest.h>

using namespace foundation;

TEST_CASE("multiples, angles and digits")
{
    CHECK(Mathp::ToNearestMultiple(12, 5) == 10);
    CHECK(Mathp::ToNearestMultiple(13, 5) == 15);
    CHECK(Mathp::CeilToNearestMultiple(11, 5) == 15);
    CHECK(Mathp::FloorToNearestMultiple(4, 5) == 0);
    // There are no multiples of 0 to round to, so the value comes back unchanged.
    CHECK(Mathp::FloorToNearestMultiple(4, 0) == 4);
    CHECK(Mathp::WrapAngle180(190) == -170);
    CHECK(Mathp::WrapAngle180(-190) == 170);
    // The range includes -180 but not 180.
    CHECK(Mathp::WrapAngle180(180) == -180);
    // Equal ends would divide by zero; the answer is 0.
    CHECK(Mathp::InverseLerp(3, 3, 7) == 0);
    CHECK(Mathp::InverseLerp(0, 10, 15) == 1);
    CHECK(Mathp::GetFirstDigits(-12345, 2) == 12);
    CHECK(Mathp::GetFirstDigits(5, 3) == 5);
}

TEST_CASE("more curves, and lines")
{
    for (const float t : {1.0f, 1.2f, 2.0f}) {
        // Beyond 1 the sine would turn back, so t is held at 1.
        CHECK(Mathfx::Sinerp(0.0f, 10.0f, t) == doctest::Approx(10));
        CHECK(Mathfx::Coserp(0.0f, 10.0f, t) == doctest::Approx(10));
    }
    CHECK(Mathfx::SmoothStep(2.0f, 3, 3) == 0);
    CHECK(Mathfx::SmoothStep(3.0f, 3, 3) == 1);
    // Goes the short way through 360: 350 plus half of 20. The result is not wrapped to 0.
    CHECK(Mathfx::Clerp(350, 10, 0.5f) == 360);
    CHECK(Mathfx::NearestPoint({0, 0, 0}, {1, 0, 0}, {5, 2, 0}) == glm::vec3(5, 0, 0));
    // The strict form stops at the segment's end, where the other follows the endless line.
    CHECK(Mathfx::NearestPointStrict({0, 0, 0}, {1, 0, 0}, {5, 2, 0}) == glm::vec3(1, 0, 0));
}
