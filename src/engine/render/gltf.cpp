#include "engine/data/json.h"
#include "engine/render/model.h"

#include <glm/gtc/type_precision.hpp>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <map>
#include <span>
#include <stdexcept>

namespace engine {

namespace {

// The parts of the format that the game's models use.

struct GltfOutline {
    std::vector<float> low;
    std::vector<float> high;
    static void Describe(auto& self, auto& fields)
    {
        fields("low", self.low);
        fields("high", self.high);
    }
};

struct GltfNode {
    std::string name;
    int mesh = -1;
    std::vector<int> children;
    std::vector<float> translation;
    std::vector<float> rotation;
    std::vector<float> scale;
    GltfOutline extras;
    static void Describe(auto& self, auto& fields)
    {
        fields("name", self.name);
        fields("mesh", self.mesh);
        fields("children", self.children);
        fields("translation", self.translation);
        fields("rotation", self.rotation);
        fields("scale", self.scale);
        fields("extras", self.extras);
    }
};

struct GltfCoarser {
    float off = 0;
    std::size_t indices = 0;
    static void Describe(auto& self, auto& fields)
    {
        fields("off", self.off);
        fields("indices", self.indices);
    }
};

struct GltfExtras {
    std::vector<GltfCoarser> coarser;
    static void Describe(auto& self, auto& fields) { fields("coarser", self.coarser); }
};

struct GltfPrimitive {
    std::map<std::string, std::size_t> attributes;
    std::size_t indices = 0;
    std::size_t material = 0;
    GltfExtras extras;
    static void Describe(auto& self, auto& fields)
    {
        fields("attributes", self.attributes);
        fields("indices", self.indices);
        fields("material", self.material);
        fields("extras", self.extras);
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
        // About as much as the game's models hold: to grow by many parts would take new memory each time.
        model.vertices.reserve(data.size() / 50);
        model.indices.reserve(data.size() / 3);
        AddNode(model, 0, -1);
        for (const GltfAnimation& animation : file.animations) {
            AddClip(model, animation);
        }
    }

private:
    template <typename T>
    std::vector<T> Read(const GltfAccessor& accessor) const
    {
        const GltfView& view = file.bufferViews.at(accessor.bufferView);
        const std::size_t stride = view.byteStride ? view.byteStride : sizeof(T);
        const std::size_t from = view.byteOffset + accessor.byteOffset;
        if (stride < sizeof(T) || from > data.size() || accessor.count > (data.size() - from) / stride) {
            throw std::runtime_error("its data ends too early");
        }
        std::vector<T> values(accessor.count);
        for (std::size_t i = 0; i < values.size(); ++i) {
            std::memcpy(&values[i], data.data() + from + i * stride, sizeof(T));
        }
        return values;
    }

    enum class Kind {
        Byte = 5120,
        UnsignedByte = 5121,
        UnsignedShort = 5123,
        UnsignedInt = 5125,
        Float = 5126
    };

    template <typename T>
    std::vector<T> Read(std::size_t index, Kind kind = Kind::Float) const
    {
        const GltfAccessor& accessor = file.accessors.at(index);
        if (accessor.componentType != static_cast<int>(kind)) {
            throw std::runtime_error("its numbers are of another kind");
        }
        return Read<T>(accessor);
    }

    void AddIndices(Model& model, std::size_t index, std::uint32_t firstVertex) const
    {
        const auto add = [&](const auto& values) {
            for (const std::uint32_t value : values) {
                model.indices.push_back(firstVertex + value);
            }
        };
        const GltfAccessor& accessor = file.accessors.at(index);
        if (accessor.componentType == static_cast<int>(Kind::UnsignedInt)) {
            add(Read<std::uint32_t>(accessor));
        } else {
            add(Read<std::uint16_t>(index, Kind::UnsignedShort));
        }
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
        for (const std::vector<float>& corner : {node.extras.low, node.extras.high}) {
            if (corner.size() == 3) {
                made.outline.Add(Turned({corner[0], corner[1], corner[2]}));
            }
        }
        const int here = static_cast<int>(model.nodes.size());
        places[static_cast<int>(index)] = here;
        model.nodes.push_back(std::move(made));
        if (node.mesh >= 0) {
            AddMesh(model, file.meshes.at(static_cast<std::size_t>(node.mesh)), here);
        }
        for (const int child : node.children) {
            AddNode(model, static_cast<std::size_t>(child), here);
        }
    }

    /// One part for each surface, though several materials may share it.
    void AddMesh(Model& model, const GltfMesh& mesh, int node)
    {
        for (auto from = mesh.primitives.begin(); from != mesh.primitives.end();) {
            const Surface surface = SurfaceOf(MaterialOf(*from));
            const auto to = std::find_if(from, mesh.primitives.end(), [&](const GltfPrimitive& other) {
                return SurfaceOf(MaterialOf(other)) != surface;
            });
            std::vector<std::uint32_t> firstVertices;
            for (const GltfPrimitive& primitive : std::span(from, to)) {
                firstVertices.push_back(static_cast<std::uint32_t>(model.vertices.size()));
                AddVertices(model, primitive);
            }
            const auto add = [&](auto indicesOf) {
                Model::Section section{static_cast<std::uint32_t>(model.indices.size()), 0};
                for (std::size_t i = 0; i < firstVertices.size(); ++i) {
                    AddIndices(model, indicesOf(from[static_cast<int>(i)]), firstVertices[i]);
                }
                section.count = static_cast<std::uint32_t>(model.indices.size()) - section.first;
                return section;
            };
            Model::Part part{node, surface,
                             add([](const GltfPrimitive& primitive) { return primitive.indices; })};
            for (std::size_t i = 0; i < from->extras.coarser.size(); ++i) {
                part.coarser.push_back({from->extras.coarser[i].off, add([i](const GltfPrimitive& primitive) {
                                            return primitive.extras.coarser.at(i).indices;
                                        })});
            }
            model.parts.push_back(std::move(part));
            from = to;
        }
    }

    const std::string& MaterialOf(const GltfPrimitive& primitive) const
    {
        return file.materials.at(primitive.material).name;
    }

    void AddVertices(Model& model, const GltfPrimitive& primitive) const
    {
        using Bytes = std::array<std::uint8_t, 4>;
        const auto points = Read<glm::vec3>(primitive.attributes.at("POSITION"));
        const auto normals = Read<std::array<std::int8_t, 4>>(primitive.attributes.at("NORMAL"), Kind::Byte);
        const auto textures = Read<glm::u16vec2>(primitive.attributes.at("TEXCOORD_0"), Kind::UnsignedShort);
        std::vector<Bytes> shades(points.size(), Bytes{128, 128, 128, 0}); // as it is
        if (const auto colour = primitive.attributes.find("COLOR_0"); colour != primitive.attributes.end()) {
            shades = Read<Bytes>(colour->second, Kind::UnsignedByte);
        }
        const std::uint8_t glow = MaterialOf(primitive) == "palette" ? 0 : 255;
        for (std::size_t i = 0; i < points.size(); ++i) {
            auto normal = normals.at(i);
            normal[2] = static_cast<std::int8_t>(-normal[2]);
            auto shade = shades.at(i);
            shade[3] = glow;
            model.vertices.push_back(
                {Turned(points[i]), normal, glm::vec2(textures.at(i)) / 65535.0f, shade});
        }
    }

    void AddClip(Model& model, const GltfAnimation& animation) const
    {
        Clip clip;
        clip.name = animation.name;
        for (const GltfChannel& channel : animation.channels) {
            const GltfSampler& sampler = animation.samplers.at(channel.sampler);
            const int node = places.at(channel.target.node);
            const auto times = Read<float>(sampler.input);
            if (times.empty()) {
                continue;
            }
            clip.length = std::max(clip.length, times.back());
            if (channel.target.path == "rotation") {
                Clip::Track<glm::quat> track{node, times, {}};
                for (const glm::vec4& value : Read<glm::vec4>(sampler.output)) {
                    track.values.push_back(Turned(value));
                }
                clip.rotations.push_back(std::move(track));
            } else {
                Clip::Track<glm::vec3> track{node, times, Read<glm::vec3>(sampler.output)};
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
