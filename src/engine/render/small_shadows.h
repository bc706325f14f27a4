#pragma once

#include "engine/render/model.h"
#include "engine/render/shader.h"

#include <glm/mat4x4.hpp>
#include <glm/vec4.hpp>

#include <array>
#include <cstdint>
#include <unordered_map>
#include <vector>

namespace engine {

/// A tight paper around the corners of a part that stand out furthest, in rings from the top down. All of
/// them have the same triangles.
struct Wrap {
    static constexpr int Rings = 5;
    static constexpr int Around = 9;
    static std::vector<std::uint16_t> Triangles();

    Wrap(const Model& model, const Model::Part& part);

    std::array<glm::vec4, (Rings + 1) * Around> corners;
};

/// Draws what figures and small things hold up to the light, all in one call: their shadows hardly differ
/// from those of their wraps.
class SmallShadows {
public:
    SmallShadows();
    ~SmallShadows();
    SmallShadows(const SmallShadows&) = delete;
    SmallShadows& operator=(const SmallShadows&) = delete;

    void Add(const Model& model, const Model::Part& part, const glm::mat4& place);
    /// Draws what was added since the last time; false when that was nothing.
    bool Draw(const glm::mat4& viewProjection);

private:
    struct Caster {
        std::array<glm::vec4, 3> place; // the rows of the matrix
        float wrap;
    };

    void UploadWraps();

    Shader shader;
    std::vector<Caster> casters;
    std::vector<Wrap> wraps;
    std::unordered_map<std::uint32_t, std::size_t> known; // wraps by the part's id
    std::size_t uploaded = 0;
    unsigned texture = 0; // a row for each wrap
    unsigned vertexArray = 0;
    unsigned casterBuffer = 0;
    unsigned triangles = 0;
};

} // namespace engine
