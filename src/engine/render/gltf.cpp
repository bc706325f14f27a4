#include "engine/data/json.h"
#include "engine/render/model.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>
#include <stdexcept>

namespace engine {

namespace {

// The parts of the format that the game's models use.

struct GltfNode {
    std::string name;
    int mesh = -1;
    std::vector<int> children;
    std::vector<float> translation;
    std::vector<float> rotation;
    std::vector<float> scale;
    static void Describe(auto& self, auto& fields)
    {
        fields("name", self.name);
        fields("mesh", self.mesh);
        fields("children", self.children);
        fields("translation", self.translation);
        fields("rotation", self.rotation);
        fields("scale", self.scale);
    }
};

struct GltfPrimitive {
    std::map<std::string, std::size_t> attributes;
    std::size_t indices = 0;
    std::size_t material = 0;
    static void Describe(auto& self, auto& fields)
    {
        fields("attributes", self.attributes);
        fields("indices", self.indices);
        fields("material", self.material);
    }
};

struct GltfMesh {
    std::vector<GltfPrimitive> primitives;
    static void Describe(auto& self, auto& fields) { fields("primitives", self.primitives); }
};

struct GltfMaterial {
    std::string name;
    static void Describe(auto& self, auto& fields) { fields("name", self.name); }
};

struct GltfAccessor {
    std::size_t bufferView = 0;
    std::size_t byteOffset = 0;
    int componentType = 0;
    std::size_t count = 0;
    std::string type;
    static void Describe(auto& self, auto& fields)
    {
        fields("bufferView", self.bufferView);
        fields("byteOffset", self.byteOffset);
        fields("componentType", self.componentType);
        fields("count", self.count);
        fields("type", self.type);
    }
};

struct GltfView {
    std::size_t byteOffset = 0;
    std::size_t byteStride = 0;
    static void Describe(auto& self, auto& fields)
    {
        fields("byteOffset", self.byteOffset);
        fields("byteStride", self.byteStride);
    }
};

struct GltfTarget {
    int node = -1;
    std::string path;
    static void Describe(auto& self, auto& fields)
    {
        fields("node", self.node);
        fields("path", self.path);
    }
};

struct GltfChannel {
    std::size_t sampler = 0;
    GltfTarget target;
    static void Describe(auto& self, auto& fields)
    {
        fields("sampler", self.sampler);
        fields("target", self.target);
    }
};

struct GltfSampler {
    std::size_t input = 0;
    std::size_t output = 0;
    static void Describe(auto& self, auto& fields)
    {
        fields("input", self.input);
        fields("output", self.output);
    }
};

struct GltfAnimation {
    std::string name;
    std::vector<GltfChannel> channels;
    std::vector<GltfSampler> samplers;
    static void Describe(auto& self, auto& fields)
    {
        fields("name", self.name);
        fields("channels", self.channels);
        fields("samplers", self.samplers);
    }
};

struct GltfFile {
    std::vector<GltfNode> nodes;
    std::vector<GltfMesh> meshes;
    std::vector<GltfMaterial> materials;
    std::vector<GltfAnimation> animations;
    std::vector<GltfAccessor> accessors;
    std::vector<GltfView> bufferViews;
    static void Describe(auto& self, auto& fields)
    {
        fields("nodes", self.nodes);
        fields("meshes", self.meshes);
        fields("materials", self.materials);
        fields("animations", self.animations);
        fields("accessors", self.accessors);
        fields("bufferViews", self.bufferViews);
    }
};

Surface SurfaceOf(const std::string& material)
{
    if (material == "palette" || material == "glow") {
        return Surface::Palette;
    }
    if (material == "screen") {
        return Surface::Screen;
    }
    if (material == "sprite_add") {
        return Surface::Light;
    }
    throw std::runtime_error("there is no surface named \"" + material + "\"");
}

/// Turns the file's axes (z towards the viewer) into the game's (z away from him). The camera is mirrored
/// along with the models, so faces keep their winding on the screen.
class Importer {
public:
    Importer(const GltfFile& described, std::string_view binary) : file(described), data(binary) {}

    void Fill(Model& model)
    {
        AddNode(model, 0, -1);
        for (const GltfAnimation& animation : file.animations) {
            AddClip(model, animation);
        }
    }

private:
    template <typename T>
    T Read(const GltfAccessor& accessor, std::size_t element, std::size_t size) const
    {
        const GltfView& view = file.bufferViews.at(accessor.bufferView);
        const std::size_t stride = view.byteStride ? view.byteStride : size;
        const std::size_t at = view.byteOffset + accessor.byteOffset + element * stride;
        if (at + sizeof(T) > data.size()) {
            throw std::runtime_error("its data ends too early");
        }
        T value;
        std::memcpy(&value, data.data() + at, sizeof(T));
        return value;
    }

    template <typename T>
    std::vector<T> Floats(std::size_t index) const
    {
        const GltfAccessor& accessor = file.accessors.at(index);
        constexpr int floatType = 5126;
        if (accessor.componentType != floatType) {
            throw std::runtime_error("its attributes aren't 32-bit floats");
        }
        std::vector<T> values(accessor.count);
        for (std::size_t i = 0; i < accessor.count; ++i) {
            values[i] = Read<T>(accessor, i, sizeof(T));
        }
        return values;
    }

    std::vector<std::uint32_t> Indices(std::size_t index) const
    {
        const GltfAccessor& accessor = file.accessors.at(index);
        constexpr int shortType = 5123;
        std::vector<std::uint32_t> values(accessor.count);
        for (std::size_t i = 0; i < accessor.count; ++i) {
            values[i] = accessor.componentType == shortType ? Read<std::uint16_t>(accessor, i, 2)
                                                            : Read<std::uint32_t>(accessor, i, 4);
        }
        return values;
    }

    static glm::vec3 Turned(const glm::vec3& v) { return {v.x, v.y, -v.z}; }
    static glm::quat Turned(const glm::vec4& q) { return {q.w, -q.x, -q.y, q.z}; }

    void AddNode(Model& model, std::size_t index, int parent)
    {
        const GltfNode& node = file.nodes.at(index);
        Model::Node made{node.name, parent, {}};
        if (node.translation.size() == 3) {
            made.rest.position = Turned({node.translation[0], node.translation[1], node.translation[2]});
        }
        if (node.rotation.size() == 4) {
            made.rest.rotation =
                Turned({node.rotation[0], node.rotation[1], node.rotation[2], node.rotation[3]});
        }
        if (node.scale.size() == 3) {
            made.rest.scale = {node.scale[0], node.scale[1], node.scale[2]};
        }
        const int here = static_cast<int>(model.nodes.size());
        places[static_cast<int>(index)] = here;
        model.nodes.push_back(std::move(made));
        if (node.mesh >= 0) {
            for (const GltfPrimitive& primitive :
                 file.meshes.at(static_cast<std::size_t>(node.mesh)).primitives) {
                AddPart(model, primitive, here);
            }
        }
        for (const int child : node.children) {
            AddNode(model, static_cast<std::size_t>(child), here);
        }
    }

    void AddPart(Model& model, const GltfPrimitive& primitive, int node)
    {
        const auto places3 = Floats<glm::vec3>(primitive.attributes.at("POSITION"));
        const auto normals = Floats<glm::vec3>(primitive.attributes.at("NORMAL"));
        const auto textures = Floats<glm::vec2>(primitive.attributes.at("TEXCOORD_0"));
        std::vector<glm::vec3> shades(places3.size(), glm::vec3(1));
        if (const auto colour = primitive.attributes.find("COLOR_0"); colour != primitive.attributes.end()) {
            shades = Floats<glm::vec3>(colour->second);
        }

        const std::string& material = file.materials.at(primitive.material).name;
        const std::uint8_t glow = material == "palette" ? 0 : 255;
        const auto firstVertex = static_cast<std::uint32_t>(model.vertices.size());
        for (std::size_t i = 0; i < places3.size(); ++i) {
            Model::Vertex vertex{Turned(places3[i]), {}, textures.at(i), {0, 0, 0, glow}};
            const glm::vec3 normal = Turned(normals.at(i));
            for (int k = 0; k < 3; ++k) {
                const auto slot = static_cast<std::size_t>(k);
                vertex.normal[slot] = static_cast<std::int8_t>(std::lround(normal[k] * 127));
                const float shade = std::sqrt(std::clamp(shades.at(i)[k] / 4, 0.0f, 1.0f));
                vertex.shade[slot] = static_cast<std::uint8_t>(std::lround(shade * 255));
            }
            model.vertices.push_back(vertex);
        }
        const auto firstIndex = static_cast<std::uint32_t>(model.indices.size());
        for (const std::uint32_t index : Indices(primitive.indices)) {
            model.indices.push_back(firstVertex + index);
        }
        const std::uint32_t count = static_cast<std::uint32_t>(model.indices.size()) - firstIndex;
        const Surface surface = SurfaceOf(material);
        if (!model.parts.empty() && model.parts.back().node == node &&
            model.parts.back().surface == surface) {
            model.parts.back().indices.count += count;
        } else {
            model.parts.push_back({node, surface, {firstIndex, count}, 0, glm::mat4(1), {}, false});
        }
    }

    void AddClip(Model& model, const GltfAnimation& animation) const
    {
        Clip clip;
        clip.name = animation.name;
        for (const GltfChannel& channel : animation.channels) {
            const GltfSampler& sampler = animation.samplers.at(channel.sampler);
            const int node = places.at(channel.target.node);
            const auto times = Floats<float>(sampler.input);
            if (times.empty()) {
                continue;
            }
            clip.length = std::max(clip.length, times.back());
            if (channel.target.path == "rotation") {
                Clip::Track<glm::quat> track{node, times, {}};
                for (const glm::vec4& value : Floats<glm::vec4>(sampler.output)) {
                    track.values.push_back(Turned(value));
                }
                clip.rotations.push_back(std::move(track));
            } else {
                Clip::Track<glm::vec3> track{node, times, Floats<glm::vec3>(sampler.output)};
                if (channel.target.path == "translation") {
                    std::ranges::transform(track.values, track.values.begin(),
                                           [](const glm::vec3& value) { return Turned(value); });
                    clip.positions.push_back(std::move(track));
                } else {
                    clip.scales.push_back(std::move(track));
                }
            }
        }
        model.clips.push_back(std::move(clip));
    }

    const GltfFile& file;
    std::string_view data;
    std::map<int, int> places; // of the file's nodes in the model
};

} // namespace

Model Model::FromGlb(std::string name, std::string_view file)
{
    constexpr std::size_t headSize = 20;
    std::uint32_t textSize = 0;
    if (file.size() < headSize || !file.starts_with("glTF")) {
        throw std::runtime_error("it is no binary glTF");
    }
    std::memcpy(&textSize, file.data() + 12, 4);
    if (file.size() < headSize + textSize + 8) {
        throw std::runtime_error("it ends too early");
    }
    GltfFile described;
    ReadJson(JsonDocument(file.substr(headSize, textSize)).Root(), described);

    Model model;
    model.name = std::move(name);
    Importer(described, file.substr(headSize + textSize + 8)).Fill(model);
    return model;
}

} // namespace engine
