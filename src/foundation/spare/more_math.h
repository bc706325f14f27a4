/*
 * Holds small number helpers that keep no state: Mathp rounds, wraps, clamps and picks digits,
 * while Mathfx shapes curves, blends and compares within a tolerance. InverseLerp ends in Clamp01
 * and so in Clamp, and the vector forms of SmoothStep and Bounce call the scalar ones for each
 * component. Sinerp and Coserp only bend the share and leave the mixing to Blend.
 */
#pragma once

#include "engine/base/date_time.h"
#include "foundation/number/mathp.h"

#include <glm/glm.hpp>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace foundation::Mathp {

inline constexpr int MinutesToSeconds = 60;
inline constexpr int HoursToSeconds = 3600;
inline constexpr int DaysToSeconds = 86400;
inline constexpr float Sqrt2 = std::numbers::sqrt2_v<float>;

// With the multiple 0 the number stays as it is.
constexpr int CeilToNearestMultiple(int n, int multiple)
{
    if (n == 0 || multiple == 0) {
        return n;
    }
    // Adding multiple - 1 makes the integer division round up: 11 with 5 gives 15 / 5 * 5 = 15,
    // while 10 gives 14 / 5 * 5 = 10.
    return n < multiple ? multiple : (n + multiple - 1) / multiple * multiple;
}
constexpr int FloorToNearestMultiple(int n, int multiple)
{
    if (multiple == 0) {
        return n;
    }
    return n < multiple ? 0 : n / multiple * multiple;
}
constexpr int ToNearestMultiple(int n, int multiple)
{
    if (n == 0 || multiple == 0) {
        return n;
    }
    // A positive n below the multiple goes up to it, not down to 0: 1 with 5 gives 5. Above it,
    // half is added before the division: 12 gives 10 and 13 gives 15.
    return n < multiple ? multiple : (n + multiple / 2) / multiple * multiple;
}

/// The same angle from -180 up to 180 degrees.
inline float WrapAngle180(float angle)
{
    // fmod keeps the sign of its first operand, so the extra 360 serves angles down to -540. 190
    // becomes 730, then 10, then -170; 180 itself comes out as -180.
    return std::fmod(angle + 180 + 360, 360.0f) - 180;
}

constexpr double Clamp(double value, double min, double max)
{
    return value < min ? min : value > max ? max : value;
}
constexpr double Clamp01(double value)
{
    return Clamp(value, 0, 1);
}
constexpr double InverseLerp(double a, double b, double value)
{
    return a == b ? 0 : Clamp01((value - a) / (b - a));
}
constexpr float InverseLerpUnclamped(float a, float b, float value)
{
    return a == b ? 0 : (value - a) / (b - a);
}

/// 12345 with two digits is 12.
constexpr int GetFirstDigits(int number, int digits)
{
    std::int64_t limit = 1;
    // The bound lies above every int, so asking for more digits changes nothing and can't overflow
    // the limit.
    for (; digits > 0 && limit < 10'000'000'000; --digits) {
        limit *= 10;
    }
    // Widened before the minus, since the lowest int has no positive counterpart. The sign is
    // dropped: -12345 with two digits gives 12.
    std::int64_t rest = number < 0 ? -static_cast<std::int64_t>(number) : number;
    while (rest >= limit) {
        rest /= 10;
    }
    return static_cast<int>(rest);
}
constexpr bool IsPowerOfTwo(int value)
{
    return (value & (value - 1)) == 0;
}

constexpr engine::TimeSpan Min(engine::TimeSpan a, engine::TimeSpan b)
{
    return a < b ? a : b;
}
constexpr engine::TimeSpan Max(engine::TimeSpan a, engine::TimeSpan b)
{
    return a > b ? a : b;
}
constexpr engine::TimeSpan Abs(engine::TimeSpan a)
{
    return a < engine::TimeSpan::Zero ? -a : a;
}

} // namespace foundation::Mathp

namespace foundation::Mathfx {

/// Eases out.
template <class Value>
Value Sinerp(const Value& start, const Value& end, float value)
{
    return Blend(start, end, std::sin(std::clamp(value, 0.0f, 1.0f) * std::numbers::pi_v<float> / 2));
}
/// Eases in.
template <class Value>
Value Coserp(const Value& start, const Value& end, float value)
{
    return Blend(start, end, 1 - std::cos(std::clamp(value, 0.0f, 1.0f) * std::numbers::pi_v<float> / 2));
}

inline float SmoothStep(float x, float min, float max)
{
    // Without a width the curve becomes a step, which also avoids dividing zero by zero.
    if (min == max) {
        return x < min ? 0.0f : 1.0f;
    }
    const float v = (std::clamp(x, min, max) - min) / (max - min);
    return 3 * v * v - 2 * v * v * v;
}
inline float Bounce(float x)
{
    return std::abs(std::sin(6.28f * (x + 1) * (x + 1)) * (1 - x));
}

template <glm::length_t Size>
glm::vec<Size, float> SmoothStep(glm::vec<Size, float> x, float min, float max)
{
    for (glm::length_t i = 0; i < Size; ++i) {
        x[i] = SmoothStep(x[i], min, max);
    }
    return x;
}
template <glm::length_t Size>
glm::vec<Size, float> Bounce(glm::vec<Size, float> x)
{
    for (glm::length_t i = 0; i < Size; ++i) {
        x[i] = Bounce(x[i]);
    }
    return x;
}

constexpr float Lerp(float start, float end, float value)
{
    return (1 - value) * start + value * end;
}

inline bool Approx(float value, float about, float range)
{
    return std::abs(value - about) < range;
}
inline bool Approx(const glm::vec3& value, const glm::vec3& about, float range)
{
    return glm::dot(value - about, value - about) < range * range;
}

/// Turns an angle in degrees the short way round.
constexpr float Clerp(float start, float end, float value)
{
    const float way = end - start;
    // From 350 to 10 way is -340, so the turn goes up by 20 and ends at 370: the result is not
    // wrapped. From 10 to 350 the next branch ends at -10.
    if (way < -180) {
        return start + (360 - start + end) * value;
    }
    if (way > 180) {
        return start - (360 - end + start) * value;
    }
    return start + way * value;
}

glm::vec3 NearestPoint(const glm::vec3& lineStart, const glm::vec3& lineEnd, const glm::vec3& point);
/// On the segment itself, not on the endless line.
glm::vec3 NearestPointStrict(const glm::vec3& lineStart, const glm::vec3& lineEnd, const glm::vec3& point);

} // namespace foundation::Mathfx
