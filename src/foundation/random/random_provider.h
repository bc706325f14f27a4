#pragma once

#include <glm/vec3.hpp>

#include <cstdint>
#include <stdexcept>

namespace foundation {

class IRandomProvider {
public:
    virtual ~IRandomProvider() = default;
    /// From 0 to 1, both ends included.
    virtual float Value() = 0;
    /// Without `b` itself.
    virtual int Range(int a, int b) = 0;
    /// Both ends included.
    virtual float Range(float a, float b) = 0;
    virtual glm::vec3 Range(const glm::vec3& a, const glm::vec3& b) = 0;
};

/// The game's one source of chance. It starts from the system's entropy; a seed makes a run repeat exactly.
class RandomProvider final : public IRandomProvider {
public:
    static RandomProvider& Instance();

    RandomProvider();
    explicit RandomProvider(std::uint64_t seed) { Seed(seed); }
    void Seed(std::uint64_t seed);

    float Value() override;
    int Range(int a, int b) override;
    float Range(float a, float b) override;
    glm::vec3 Range(const glm::vec3& a, const glm::vec3& b) override;

private:
    std::uint32_t Next();

    std::uint64_t state = 0;
};

namespace RandomUtils {

/// Draws one element, each as likely as its weight says. An element with weight 0 is switched off: it wins
/// only where all are, as the last one.
template <class List, class Weight>
auto& WeightedRandom(List&& nodes, Weight weight, IRandomProvider& random = RandomProvider::Instance())
{
    if (std::empty(nodes)) {
        throw std::out_of_range("there is nothing to draw from");
    }
    float sum = 0;
    for (const auto& node : nodes) {
        sum += weight(node);
    }
    float rest = sum * random.Value();
    auto last = std::prev(std::end(nodes));
    for (auto node = std::begin(nodes); node != std::end(nodes); ++node) {
        const float share = weight(*node);
        if (rest < share) {
            return *node;
        }
        rest -= share;
        if (share > 0) {
            last = node;
        }
    }
    return *last;
}

inline glm::vec3 Range(const glm::vec3& min, const glm::vec3& max)
{
    return RandomProvider::Instance().Range(min, max);
}

} // namespace RandomUtils

} // namespace foundation
