#pragma once

#include "engine/render/image.h"
#include "engine/text/font.h"
#include "engine/ui/affine.h"
#include "engine/ui/atlas.h"
#include "engine/ui/look.h"

#include <glm/mat4x4.hpp>
#include <glm/vec4.hpp>

#include <cstdint>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {
class GraphicsDevice;
class Shader;
} // namespace engine

namespace engine::ui {

/// What holds for everything that an element draws.
struct Brush {
    Affine toCanvas;
    Bounds clip;
    float alpha = 1;
    float light = 1;
    bool grey = false;
    Colour ink = Colour::Hex(0x120C2E);
};

/// Which share of a picture is shown.
struct Fill {
    enum class Way { All, FromLeft, FromBottom, Turn };
    Way way = Way::All;
    float amount = 1;
};

/// Collects what the elements draw as one list of shapes, and hands it to the graphics chip in as few calls
/// as possible: one, as long as no picture is larger than the atlas allows.
class Painter {
public:
    explicit Painter(GraphicsDevice& device);
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    /// What is drawn for the first time has to be fetched: a frame spends about so many seconds on it, but
    /// brings at least one picture or letter. The others come with the next frames, so that no screen that
    /// opens holds the game up.
    void Begin(double patience);
    /// Something was left for the next frame.
    bool IsUnfinished() const { return unfinished; }
    /// A picture that was to be drawn has come to the player since.
    bool HasNews();
    /// What is drawn inside appears at once: half a sentence says nothing.
    void DrawWhole(const auto& draw)
    {
        const std::size_t before = shapes->size();
        isLacking = false;
        draw();
        if (isLacking) {
            shapes->resize(before);
        }
    }

    /// Set by whoever walks the elements.
    Brush brush;

    void Box(const BoxLook& look, glm::vec2 corner, glm::vec2 size);

    struct PictureInfo {
        Atlas::Place place;
        unsigned texture = 0; ///< of its own, when it doesn't fit the atlas
        int width = 0;
        int height = 0;
    };
    /// By its path below assets/pictures/, without ".png". Loaded at the first use.
    const PictureInfo& FindPicture(const std::string& name);
    /// A part of the picture, in shares from its upper left corner.
    void Picture(const PictureInfo& picture, glm::vec2 corner, glm::vec2 size, const Colour& tint,
                 Bounds part = {{0, 0}, {1, 1}}, float radius = 0, Fill fill = {});

    struct GlyphLook {
        float size = 0;
        bool italic = false;
        Colour colour;
        /// Above 0: draws the glyph this much fatter, and its own shape once more `shadow` lower.
        float outline = 0;
        float shadow = 0;
    };
    void Glyph(std::uint16_t face, std::uint32_t glyph, glm::vec2 pen, const GlyphLook& look);

    // One list for each canvas
    struct Shape {
        glm::vec4 turn;
        glm::vec2 move;
        glm::vec2 size;
        glm::vec4 clip;
        glm::vec4 a;
        glm::vec4 b;
        std::uint32_t colours[4];
        glm::vec4 c;
        std::uint32_t shadowColour;
        std::uint32_t matrix; ///< which of those given to `Show` places it
        unsigned texture;     ///< not read by the shader
    };
    using Shapes = std::vector<Shape>;
    /// What follows is collected here.
    void PaintInto(Shapes& list) { shapes = &list; }

    // All lists lie in the graphics chip's memory until they are replaced.
    void Clear() { loaded.clear(); }
    void Append(const Shapes& list, std::size_t matrix = 0);
    void Load();
    std::size_t Loaded() const { return loaded.size(); }
    /// Draws the shapes from one place in memory to another, each over the one before.
    void Show(std::size_t first, std::size_t last, std::span<const glm::mat4> canvasToPicture);
    static constexpr std::size_t MostMatrices = 32;

private:
    struct GlyphInfo {
        Atlas::Place place;
        float x = 0;
        float y = 0;
    };
    Shape& Add(float kind, glm::vec2 corner, glm::vec2 size);
    std::uint32_t Pack(const Colour& colour) const;
    /// OpenGL ES can't begin at a later instance: the attributes are moved instead.
    static void ReadFrom(std::size_t first);
    const GlyphInfo& FindGlyph(std::uint16_t face, std::uint32_t glyph);
    PictureInfo Fetch(const std::string& name);
    GlyphInfo Fetch(std::uint16_t face, std::uint32_t glyph);
    /// The thing from the store, fetched if there is still time for it; else an empty one.
    template <class Key, class Thing, class Fetching>
    const Thing& Find(std::unordered_map<Key, Thing>& store, const Key& key, Fetching fetch);

    GraphicsDevice& device;
    Shapes* shapes = nullptr;
    std::unique_ptr<Shader> shader;
    std::unique_ptr<Shader> boxShader;
    std::unique_ptr<Shader> faceShader;
    Atlas pictures;
    Atlas glyphs;
    std::unordered_map<std::string, Image> readPictures; ///< the chip gets them next
    std::unordered_map<std::string, PictureInfo> knownPictures;
    std::unordered_map<std::uint64_t, GlyphInfo> knownGlyphs;
    std::set<std::string> awaited; ///< pictures that are still on their way to the player
    double patience = 0;
    double spent = 0;
    bool unfinished = false;
    bool isLacking = false; ///< since the last `DrawWhole` began
    unsigned arrays = 0;
    unsigned buffer = 0;
    Shapes loaded;
};

} // namespace engine::ui
