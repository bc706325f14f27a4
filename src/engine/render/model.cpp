#include "engine/render/model.h"

#include "engine/base/log.h"
#include "engine/data/file.h"

#include <glm/common.hpp>

#include <algorithm>
#include <array>
#include <exception>
#include <map>
#include <memory>
#include <unordered_map>

namespace engine {

namespace {

/// Joins all corners that lie close together; what is left of the triangles is appended to the indices.
Model::Section Coarsen(Model& model, Model::Section fine)
{
    constexpr float cell = .11f;
    std::map<std::array<int, 3>, std::uint32_t> corners;
    const Model::Section coarse{static_cast<std::uint32_t>(model.indices.size()), 0};
    for (std::uint32_t i = fine.first; i < fine.first + fine.count; i += 3) {
        std::array<std::uint32_t, 3> triangle{};
        for (std::uint32_t k = 0; k < 3; ++k) {
            const std::uint32_t vertex = model.indices[i + k];
            const glm::vec3 place = glm::round(model.vertices[vertex].place / cell);
            const std::array key{static_cast<int>(place.x), static_cast<int>(place.y),
                                 static_cast<int>(place.z)};
            triangle[k] = corners.try_emplace(key, vertex).first->second;
        }
        if (triangle[0] != triangle[1] && triangle[1] != triangle[2] && triangle[2] != triangle[0]) {
            model.indices.insert(model.indices.end(), triangle.begin(), triangle.end());
        }
    }
    return {coarse.first, static_cast<std::uint32_t>(model.indices.size()) - coarse.first};
}

void Complete(Model& model)
{
    static std::uint32_t parts = 0;
    std::vector<glm::mat4> places;
    for (const Model::Node& node : model.nodes) {
        const glm::mat4 local = node.rest.Matrix();
        places.push_back(node.parent < 0 ? local : places[static_cast<std::size_t>(node.parent)] * local);
    }
    for (Model::Part& part : model.parts) {
        part.id = parts++;
        part.place = places[static_cast<std::size_t>(part.node)];
        for (std::uint32_t i = part.indices.first; i < part.indices.first + part.indices.count; ++i) {
            const glm::vec3& place = model.vertices[model.indices[i]].place;
            part.bounds.Add(place);
            model.bounds.Add(glm::vec3(part.place * glm::vec4(place, 1)));
        }
        part.shadow = Coarsen(model, part.indices);
    }
    const glm::vec3 size = model.bounds.Size();
    model.isSmall = std::max({size.x, size.y, size.z}) < 2.6f;
}

} // namespace

const Model& Model::Get(const std::string& name)
{
    static std::unordered_map<std::string, std::unique_ptr<const Model>> known;
    std::unique_ptr<const Model>& found = known[name];
    if (!found) {
        auto model = std::make_unique<Model>();
        model->name = name;
        try {
            const auto file = ReadAsset("models/" + name + ".glb");
            if (!file) {
                throw std::runtime_error("there is no such file");
            }
            *model = FromGlb(name, *file);
            Complete(*model);
        } catch (const std::exception& error) {
            Log::Error("[Model] {} can't be shown: {}", name, error.what());
        }
        found = std::move(model);
    }
    return *found;
}

int Model::NodeIndex(std::string_view node) const
{
    const auto found = std::ranges::find(nodes, node, &Node::name);
    return found == nodes.end() ? -1 : static_cast<int>(found - nodes.begin());
}

const Clip* Model::FindClip(std::string_view clip) const
{
    const auto found = std::ranges::find(clips, clip, &Clip::name);
    return found == clips.end() ? nullptr : &*found;
}

} // namespace engine
