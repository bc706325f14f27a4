#pragma once

#include <cstdint>
#include <random>

namespace foundation {

class IRandomProvider {
public:
    virtual ~IRandomProvider() = default;

    virtual float Value() = 0;                 // 0 to 1, both included
    virtual int Range(int a, int b) = 0;       // b excluded, unless it equals a
    virtual float Range(float a, float b) = 0; // both included
};

// The game's one source of chance. Starts from a random seed; with a seed of its own every run repeats.
class RandomProvider : public IRandomProvider {
public:
    static RandomProvider& Instance();

    void Seed(std::uint64_t seed) { generator.seed(seed); }

    float Value() override;
    int Range(int a, int b) override;
    float Range(float a, float b) override;

private:
    std::mt19937_64 generator{std::random_device()()};
};

} // namespace foundation
