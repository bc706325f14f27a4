#include "foundation/random/random_provider.h"

#include <random>

namespace foundation {

RandomProvider& RandomProvider::Instance()
{
    static RandomProvider instance;
    return instance;
}

RandomProvider::RandomProvider()
{
    std::random_device entropy;
    Seed(static_cast<std::uint64_t>(entropy()) << 32 | entropy());
}

void RandomProvider::Seed(std::uint64_t seed)
{
    state = seed;
    Next();
}

// SplitMix64: every seed is a good one, and a run repeats on every machine and library.
std::uint32_t RandomProvider::Next()
{
    state += 0x9E37'79B9'7F4A'7C15;
    std::uint64_t mixed = state;
    mixed = (mixed ^ (mixed >> 30)) * 0xBF58'476D'1CE4'E5B9;
    mixed = (mixed ^ (mixed >> 27)) * 0x94D0'49BB'1331'11EB;
    return static_cast<std::uint32_t>((mixed ^ (mixed >> 31)) >> 32);
}

float RandomProvider::Value()
{
    constexpr std::uint32_t steps = 1 << 24; // as many as a float tells apart
    return static_cast<float>(Next() % (steps + 1)) / steps;
}

int RandomProvider::Range(int a, int b)
{
    if (a == b) {
        return a;
    }
    const auto size = static_cast<std::uint64_t>(std::abs(static_cast<std::int64_t>(b) - a));
    const auto offset = static_cast<std::int64_t>(Next() * size >> 32);
    return static_cast<int>(b > a ? a + offset : a - offset);
}

float RandomProvider::Range(float a, float b)
{
    return a == b ? a : a + (b - a) * Value();
}

glm::vec3 RandomProvider::Range(const glm::vec3& a, const glm::vec3& b)
{
    const float x = Range(a.x, b.x);
    const float y = Range(a.y, b.y);
    return {x, y, Range(a.z, b.z)};
}

} // namespace foundation
