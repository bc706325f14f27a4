#include "engine/render/shapes.h"

#include <glm/common.hpp>

#include <algorithm>
#include <cmath>
#include <limits>
#include <span>
#include <utility>

namespace engine {

namespace {

/// Corners that lie close together, and where they meet.
struct Meeting {
    std::uint64_t cell;
    std::uint32_t vertex;
};

/// Only corners of one colour meet, or what is painted on a box would sink into it.
std::uint64_t CellOf(const Model::Vertex& vertex, float reach)
{
    auto cell = static_cast<std::uint64_t>(vertex.texture.x * 1023);
    for (int axis = 0; axis < 3; ++axis) {
        const auto step = static_cast<std::int64_t>(std::floor(vertex.place[axis] / reach + .5f));
        cell = cell << 18 | (static_cast<std::uint64_t>(step) & 0x3FFFF);
    }
    return cell;
}

/// In the same colour, and facing much the same way.
bool LookAlike(const Model::Vertex& a, const Model::Vertex& b)
{
    const int towards = a.normal[0] * b.normal[0] + a.normal[1] * b.normal[1] + a.normal[2] * b.normal[2];
    return a.texture == b.texture && a.shade[3] == b.shade[3] && towards > 127 * 127 * 4 / 5;
}

} // namespace

Shapes::Shapes(const Model& model) : vertices(model.vertices), indices(model.indices)
{
    for (const Model::Part& part : model.parts) {
        Levels& levels = parts.emplace_back();
        levels.fill(part.indices);
        for (std::size_t i = 1; i < levels.size() && part.surface == Surface::Palette; ++i) {
            levels[i] = Coarsen(levels[i - 1], Reaches[i]);
        }
    }
}

std::size_t Shapes::LevelFor(float width)
{
    const auto above = std::ranges::upper_bound(Reaches, std::max(width, 0.0f));
    return static_cast<std::size_t>(above - Reaches.begin()) - 1;
}

Model::Section Shapes::Coarsen(Model::Section fine, float reach)
{
    if (fine.count == 0) {
        return fine;
    }
    const auto used = std::span(indices).subspan(fine.first, fine.count);
    const auto [low, high] = std::ranges::minmax(used);
    std::vector<Meeting> meetings;
    for (std::uint32_t vertex = low; vertex <= high; ++vertex) {
        meetings.push_back({CellOf(vertices[vertex], reach), vertex});
    }
    std::ranges::sort(meetings, {}, [](const Meeting& at) { return std::pair(at.cell, at.vertex); });

    // Each corner moves to the middle of those it meets, but not away from the viewer: what lies thinly on a
    // wall stays in front of it.
    struct Joined {
        std::uint32_t meeting;
        std::uint32_t vertex;
    };
    std::vector<Joined> joined(high - low + 1);
    std::uint32_t count = 0;
    for (std::size_t from = 0, to = 0; from < meetings.size(); from = to, ++count) {
        glm::vec3 middle(0);
        float nearest = std::numeric_limits<float>::max();
        for (; to < meetings.size() && meetings[to].cell == meetings[from].cell; ++to) {
            const glm::vec3& place = vertices[meetings[to].vertex].place;
            middle += place;
            nearest = std::min(nearest, place.z);
        }
        middle /= static_cast<float>(to - from);
        const auto firstHere = static_cast<std::uint32_t>(vertices.size());
        for (std::size_t i = from; i < to; ++i) {
            Model::Vertex vertex = vertices[meetings[i].vertex];
            vertex.place = {middle.x, middle.y, nearest};
            std::uint32_t same = firstHere;
            while (same < vertices.size() && !LookAlike(vertices[same], vertex)) {
                ++same;
            }
            if (same == vertices.size()) {
                vertices.push_back(vertex);
            }
            joined[meetings[i].vertex - low] = {count, same};
        }
    }
    const Model::Section coarse{static_cast<std::uint32_t>(indices.size()), 0};
    for (std::uint32_t i = fine.first; i < fine.first + fine.count; i += 3) {
        const Joined a = joined[indices[i] - low];
        const Joined b = joined[indices[i + 1] - low];
        const Joined c = joined[indices[i + 2] - low];
        if (a.meeting != b.meeting && b.meeting != c.meeting && c.meeting != a.meeting) {
            indices.insert(indices.end(), {a.vertex, b.vertex, c.vertex});
        }
    }
    return {coarse.first, static_cast<std::uint32_t>(indices.size()) - coarse.first};
}

} // namespace engine
