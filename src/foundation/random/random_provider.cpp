#include "foundation/random/random_provider.h"

namespace foundation {

RandomProvider& RandomProvider::Instance()
{
    static RandomProvider instance;
    return instance;
}

// The standard's distributions differ between libraries; runs shall repeat everywhere.
float RandomProvider::Value()
{
    constexpr std::uint32_t Steps = 1 << 24; // every step is exact as a float
    return static_cast<float>(generator() % (Steps + 1)) / Steps;
}

int RandomProvider::Range(int a, int b)
{
    const auto size = static_cast<std::uint64_t>(static_cast<std::int64_t>(b) - a);
    return b > a ? static_cast<int>(a + static_cast<std::int64_t>(generator() % size)) : a;
}

float RandomProvider::Range(float a, float b)
{
    return a + (b - a) * Value();
}

} // namespace foundation
