#pragma once

#include <cmath>
#include <numbers>

/// How a movement speeds up and slows down: from share of the time to share of the way.
namespace engine::ease {

inline float Linear(float t)
{
    return t;
}
inline float InQuad(float t)
{
    return t * t;
}
inline float OutQuad(float t)
{
    return t * (2 - t);
}
inline float InCubic(float t)
{
    return t * t * t;
}
inline float OutCubic(float t)
{
    return 1 - InCubic(1 - t);
}
/// Goes a little too far and comes back.
inline float OutBack(float t)
{
    constexpr float overshoot = 1.7f;
    const float rest = t - 1;
    return 1 + rest * rest * ((overshoot + 1) * rest + overshoot);
}
inline float OutBounce(float t)
{
    constexpr float strength = 7.5625f;
    constexpr float part = 2.75f;
    if (t < 1 / part) {
        return strength * t * t;
    }
    if (t < 2 / part) {
        t -= 1.5f / part;
        return strength * t * t + 0.75f;
    }
    if (t < 2.5f / part) {
        t -= 2.25f / part;
        return strength * t * t + 0.9375f;
    }
    t -= 2.625f / part;
    return strength * t * t + 0.984375f;
}
inline float InOutSine(float t)
{
    return 0.5f - 0.5f * std::cos(std::numbers::pi_v<float> * t);
}

} // namespace engine::ease
