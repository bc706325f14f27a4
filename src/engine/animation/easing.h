#pragma once

#include <cmath>
#include <numbers>

/// How a move speeds up and slows down: from the share of the time to the share of the way. Every curve is a
/// plain function, so it can be chosen, stored and passed on as an Easing:
///
///     co_await During{.4, [&](float t) { card.SetScale(ease::OutBack(t)); }};
namespace engine {

using Easing = float (*)(float);

namespace ease {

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
inline float InOutQuad(float t)
{
    return t < .5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
}
inline float InCubic(float t)
{
    return t * t * t;
}
inline float OutCubic(float t)
{
    return 1 - InCubic(1 - t);
}
inline float InOutCubic(float t)
{
    return t < .5f ? 4 * InCubic(t) : 1 - 4 * InCubic(1 - t);
}
inline float InSine(float t)
{
    return 1 - std::cos(std::numbers::pi_v<float> / 2 * t);
}
inline float OutSine(float t)
{
    return std::sin(std::numbers::pi_v<float> / 2 * t);
}
inline float InOutSine(float t)
{
    return .5f - .5f * std::cos(std::numbers::pi_v<float> * t);
}
/// Takes a run-up before it starts.
inline float InBack(float t)
{
    constexpr float overshoot = 1.7f;
    return t * t * ((overshoot + 1) * t - overshoot);
}
/// Goes a little too far and comes back.
inline float OutBack(float t)
{
    return 1 - InBack(1 - t);
}
inline float OutBounce(float t)
{
    constexpr float strength = 7.5625f;
    constexpr float part = 2.75f;
    const auto hop = [t](float middle, float height) {
        return strength * (t - middle / part) * (t - middle / part) + height;
    };
    return t < 1 / part      ? hop(0, 0)
           : t < 2 / part    ? hop(1.5f, .75f)
           : t < 2.5f / part ? hop(2.25f, .9375f)
                             : hop(2.625f, .984375f);
}
inline float InBounce(float t)
{
    return 1 - OutBounce(1 - t);
}

} // namespace ease

} // namespace engine
