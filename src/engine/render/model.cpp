#include "engine/render/model.h"

#include "engine/base/log.h"
#include "engine/data/file.h"

#include <glm/common.hpp>

#include <algorithm>
#include <array>
#include <exception>
#include <iterator>
#include <memory>
#include <unordered_map>

namespace engine {

namespace {

bool IsSmall(const Box& bounds)
{
    const glm::vec3 size = bounds.Size();
    return std::max({size.x, size.y, size.z}) < 2.6f;
}

void Measure(Model& model)
{
    static std::uint32_t parts = 0;
    std::vector<glm::mat4> places;
    for (const Model::Node& node : model.nodes) {
        const glm::mat4 local = node.rest.Matrix();
        places.push_back(node.parent < 0 ? local : places[static_cast<std::size_t>(node.parent)] * local);
        model.bounds.Add(node.outline.Placed(places.back()));
    }
    for (Model::Part& part : model.parts) {
        part.id = parts++;
        part.place = places[static_cast<std::size_t>(part.node)];
        for (std::uint32_t i = part.indices.first; i < part.indices.first + part.indices.count; ++i) {
            const glm::vec3& place = model.vertices[model.indices[i]].place;
            part.bounds.Add(place);
            model.bounds.Add(glm::vec3(part.place * glm::vec4(place, 1)));
        }
        part.isSmall = IsSmall(part.bounds.Placed(part.place));
    }
    model.isSmall = IsSmall(model.bounds);
}

std::string FileOf(const std::string& name)
{
    return "models/" + name + ".glb";
}

Model Load(const std::string& name)
{
    Model model;
    try {
        const auto file = ReadAsset(FileOf(name));
        if (!file) {
            throw std::runtime_error("there is no such file");
        }
        model = Model::FromGlb(name, *file);
        Measure(model);
    } catch (const std::exception& error) {
        Log::Error("[Model] {} can't be shown: {}", name, error.what());
    }
    model.name = name;
    return model;
}

std::vector<Model*>& Awaited()
{
    static std::vector<Model*> models;
    return models;
}

} // namespace

const Model& Model::Get(const std::string& name)
{
    static std::unordered_map<std::string, std::unique_ptr<Model>> known;
    std::unique_ptr<Model>& found = known[name];
    if (!found) {
        found = std::make_unique<Model>(Load(name));
        if (!IsWantedAssetHere(FileOf(name))) {
            Awaited().push_back(found.get());
        }
    }
    return *found;
}

void Model::Complete()
{
    const auto come =
        std::ranges::find_if(Awaited(), [](const Model* model) { return IsAssetHere(FileOf(model->name)); });
    if (come == Awaited().end()) {
        return;
    }
    Model& model = **come;
    Awaited().erase(come);
    // Its nodes and clips are the same, and in use.
    Model whole = Load(model.name);
    model.parts = std::move(whole.parts);
    model.vertices = std::move(whole.vertices);
    model.indices = std::move(whole.indices);
    model.bounds = whole.bounds;
    model.isSmall = whole.isSmall;
}

const Model::Section& Model::Part::Shape(float off) const
{
    const auto tooCoarse = std::ranges::upper_bound(coarser, off, {}, &Coarser::off);
    return tooCoarse == coarser.begin() ? indices : std::prev(tooCoarse)->indices;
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
