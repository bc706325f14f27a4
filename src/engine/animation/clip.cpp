#include "engine/animation/clip.h"

#include <glm/common.hpp>

#include <algorithm>

namespace engine {

namespace {

glm::vec3 MixValues(const glm::vec3& a, const glm::vec3& b, float share)
{
    return glm::mix(a, b, share);
}

// Keys lie close together, so the straight way is as good as the round one and much cheaper.
glm::quat MixValues(const glm::quat& a, const glm::quat& b, float share)
{
    return glm::normalize(a * (1 - share) + b * (glm::dot(a, b) < 0 ? -share : share));
}

template <typename T>
T ValueAt(const Clip::Track<T>& track, float time)
{
    const auto next = std::ranges::upper_bound(track.times, time);
    if (next == track.times.begin()) {
        return track.values.front();
    }
    if (next == track.times.end()) {
        return track.values.back();
    }
    const auto i = static_cast<std::size_t>(next - track.times.begin());
    const float share = (time - track.times[i - 1]) / (track.times[i] - track.times[i - 1]);
    return MixValues(track.values[i - 1], track.values[i], share);
}

} // namespace

glm::mat4 Placement::Matrix() const
{
    glm::mat4 matrix = glm::mat4_cast(rotation);
    matrix[0] *= scale.x;
    matrix[1] *= scale.y;
    matrix[2] *= scale.z;
    matrix[3] = glm::vec4(position, 1);
    return matrix;
}

Placement Mix(const Placement& a, const Placement& b, float share)
{
    return {MixValues(a.position, b.position, share), MixValues(a.rotation, b.rotation, share),
            MixValues(a.scale, b.scale, share)};
}

void Clip::Sample(float time, std::span<Placement> pose) const
{
    for (const auto& track : positions) {
        pose[static_cast<std::size_t>(track.node)].position = ValueAt(track, time);
    }
    for (const auto& track : rotations) {
        pose[static_cast<std::size_t>(track.node)].rotation = ValueAt(track, time);
    }
    for (const auto& track : scales) {
        pose[static_cast<std::size_t>(track.node)].scale = ValueAt(track, time);
    }
}

} // namespace engine
