#pragma once

#include "engine/animation/clip.h"
#include "engine/render/box.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// How a part of a model is drawn; named by its material.
enum class Surface : std::uint8_t {
    Palette, ///< in colours of the palette, lit or glowing
    Screen,  ///< shows a picture that the game sets
    Light,   ///< adds a soft spot of light
};

/// Rigid parts in a tree of nodes, with the clips that move them. Parents stand before their children.
struct Model {
    struct Node {
        std::string name;
        int parent = -1;
        Placement rest;
        Box outline{}; ///< of shapes that are still on their way
    };
    struct Vertex {
        glm::vec3 place;
        std::array<std::int8_t, 4> normal;
        glm::vec2 texture;
        std::array<std::uint8_t, 4>
            shade; ///< baked light, as the root of a quarter of it; then whether it glows
    };
    struct Section {
        std::uint32_t first = 0;
        std::uint32_t count = 0;
    };
    /// Fewer triangles for where a model is small in the picture.
    struct Coarser {
        float off; ///< how far they lie from the full shape
        Section indices;
    };
    struct Part {
        int node;
        Surface surface;
        Section indices{};
        std::vector<Coarser> coarser{}; ///< from the finest on
        std::uint32_t id = 0;           ///< counts the parts of all models
        glm::mat4 place{1};             ///< in the model, at rest
        Box bounds{};                   ///< in its node
        bool isSmall = false;           ///< one could carry it: a shadow covers it or doesn't

        /// The fewest triangles that lie no further off than this.
        const Section& Shape(float off) const;
    };

    std::string name;
    std::vector<Node> nodes;
    std::vector<Part> parts;
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Clip> clips;
    Box bounds;           ///< at rest
    bool isSmall = false; ///< a figure or a thing that one could carry

    /// A model by its path below assets/models/, without the ending; loaded once. A missing one is logged and
    /// is empty. One that is still on its way to the player has everything but its parts.
    static const Model& Get(const std::string& name);
    /// Completes one of those whose files have come since. Asked once a frame, which it mustn't hold up.
    static void Complete();
    /// Throws std::runtime_error when the file isn't one that the game's models are made of.
    static Model FromGlb(std::string name, std::string_view file);

    /// -1 when there is none.
    int NodeIndex(std::string_view node) const;
    const Clip* FindClip(std::string_view clip) const;
};

} // namespace engine
