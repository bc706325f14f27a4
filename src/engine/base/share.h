#pragma once

#include <random>

namespace engine {

/// Evenly between 0 and 1. The standard library's way takes a logarithm each time.
inline float Share(std::minstd_rand& random)
{
    constexpr auto steps = static_cast<float>(std::minstd_rand::max() - std::minstd_rand::min());
    return static_cast<float>(random() - std::minstd_rand::min()) / steps;
}

} // namespace engine
