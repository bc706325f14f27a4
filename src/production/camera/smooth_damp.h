#pragma once

#include <algorithm>
#include <cmath>

namespace production {

/// A critically damped spring: arrives without swinging, in about the given time.
template <class Value>
Value SmoothDamp(const Value& from, const Value& to, Value& velocity, float smoothTime, float seconds)
{
    const float omega = 2 / std::max(smoothTime, 0.0001f);
    const float decay = std::exp(-omega * seconds);
    const Value way = from - to;
    const Value rest = (velocity + way * omega) * seconds;
    velocity = (velocity - rest * omega) * decay;
    return to + (way + rest) * decay;
}

} // namespace production
