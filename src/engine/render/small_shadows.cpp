/*
 * Draws shadow casters as coarse hulls, all in one instanced call. Add notes a caster's matrix and
 * builds a hull only for a part id it hasn't met before; Draw sends new hulls and the gathered
 * casters to the chip, draws them and empties the list. Hull corners lie in a float texture with
 * one row for each hull, so casters of different shapes can share one index buffer and one call.
 */
#include "engine/render/small_shadows.h"

#include "engine/render/buffer_offset.h"

#include <GLES3/gl3.h>
#include <glm/geometric.hpp>
#include <glm/gtc/type_ptr.hpp>
#include <glm/matrix.hpp>

#include <cmath>
#include <limits>
#include <numbers>

namespace engine {

namespace {

// With indexed drawing gl_VertexID is the index itself, so it picks the corner's column, while the
// instance's number picks the hull's row. The inputs are matrix rows, so three dot products
// replace a matrix multiplication.
constexpr const char* ShadowVertexCode = R"(
layout(location = 0) in vec4 right;
layout(location = 1) in vec4 up;
layout(location = 2) in vec4 ahead;
layout(location = 3) in float wrap;
uniform mat4 viewProjection;
uniform highp sampler2D corners;
void main()
{
    vec4 point = texelFetch(corners, ivec2(gl_VertexID, int(wrap)), 0);
    gl_Position = viewProjection * vec4(dot(right, point), dot(up, point), dot(ahead, point), 1.0);
})";

constexpr const char* PixelCode = R"(
void main()
{
})";

} // namespace

// Each cell between two rings gives two triangles, 5 * 9 * 6 = 270 indices, the number that Draw
// asks for. The remainder closes a ring: after corner 8 comes corner 0 of the same ring, not
// corner 9 of the next.
std::vector<std::uint16_t> Wrap::Triangles()
{
    std::vector<std::uint16_t> indices;
    for (int ring = 0; ring < Rings; ++ring) {
        for (int i = 0; i < Around; ++i) {
            const auto corner = [&](int down, int on) {
                return static_cast<std::uint16_t>((ring + down) * Around + (i + on) % Around);
            };
            indices.insert(indices.end(), {corner(0, 0), corner(1, 0), corner(0, 1)});
            indices.insert(indices.end(), {corner(0, 1), corner(1, 0), corner(1, 1)});
        }
    }
    return indices;
}

// For each of 54 directions on a sphere, takes the part's vertex that lies furthest that way.
// Corner 13, for example, is in ring 1 at place 4: 36 degrees down from the top and 160 degrees
// around. In ring 0 all nine directions point straight up and find the same vertex, which closes
// the top without a lid.
Wrap::Wrap(const Model& model, const Model::Part& part)
{
    constexpr float halfTurn = std::numbers::pi_v<float>;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const std::size_t ring = i / Around;
        const float down = halfTurn * static_cast<float>(ring) / Rings;
        const float turn = 2 * halfTurn * static_cast<float>(i % Around) / Around;
        const glm::vec3 way(std::sin(down) * std::cos(turn), std::cos(down), std::sin(down) * std::sin(turn));
        // Distances can be negative, so the search starts at lowest(); min() would be the smallest
        // positive number.
        float furthest = std::numeric_limits<float>::lowest();
        for (std::uint32_t k = part.indices.first; k < part.indices.first + part.indices.count; ++k) {
            const glm::vec3& place = model.vertices[model.indices[k]].place;
            if (const float distance = glm::dot(way, place); distance > furthest) {
                furthest = distance;
                corners[i] = glm::vec4(place, 1);
            }
        }
    }
}

SmallShadows::SmallShadows() : shader("small shadows", ShadowVertexCode, PixelCode)
{
    glGenTextures(1, &texture);
    glGenVertexArrays(1, &vertexArray);
    glGenBuffers(1, &casterBuffer);
    glGenBuffers(1, &triangles);
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, casterBuffer);
    // A caster is 13 floats: rows at bytes 0, 16 and 32, the hull's number at 48. The divisor 1
    // moves on by one caster an instance instead of one a corner.
    for (GLuint i = 0; i < 4; ++i) {
        glEnableVertexAttribArray(i);
        glVertexAttribDivisor(i, 1);
        glVertexAttribPointer(i, i < 3 ? 4 : 1, GL_FLOAT, GL_FALSE, sizeof(Caster),
                              BufferOffset(i * sizeof(glm::vec4)));
    }
    const std::vector<std::uint16_t> indices = Wrap::Triangles();
    // The vertex array remembers this binding, so it must be bound here, and Draw needn't bind the
    // indices again.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, triangles);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(std::uint16_t)),
                 indices.data(), GL_STATIC_DRAW);
}

SmallShadows::~SmallShadows()
{
    glDeleteTextures(1, &texture);
    glDeleteVertexArrays(1, &vertexArray);
    glDeleteBuffers(1, &casterBuffer);
    glDeleteBuffers(1, &triangles);
}

void SmallShadows::Add(const Model& model, const Model::Part& part, const glm::mat4& place)
{
    // The size before the hull is appended is the index it is about to get, and so its row in the
    // texture.
    const auto [found, isNew] = known.try_emplace(part.id, wraps.size());
    if (isNew) {
        wraps.emplace_back(model, part);
    }
    // glm stores columns, so the transposed matrix yields rows. The fourth is dropped: `place`
    // must be affine, with 0, 0, 0, 1 there.
    const glm::mat4 rows = glm::transpose(place);
    casters.push_back({{rows[0], rows[1], rows[2]}, static_cast<float>(found->second)});
}

// Works on the texture that is bound, so Draw binds it first. Hulls are only ever appended, so
// comparing counts is enough to notice new ones; the whole texture is then made anew, as its
// height has changed. With no hulls both counts are 0 and wraps[0] isn't touched.
void SmallShadows::UploadWraps()
{
    if (uploaded == wraps.size()) {
        return;
    }
    uploaded = wraps.size();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, static_cast<GLsizei>(wraps[0].corners.size()),
                 static_cast<GLsizei>(wraps.size()), 0, GL_RGBA, GL_FLOAT, wraps.data());
    // The default filter expects mipmaps, without which the texture would be incomplete and its
    // texels undefined.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
}

bool SmallShadows::Draw(const glm::mat4& viewProjection)
{
    if (casters.empty()) {
        return false;
    }
    shader.Use();
    glUniformMatrix4fv(shader.Uniform("viewProjection"), 1, GL_FALSE, glm::value_ptr(viewProjection));
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture);
    UploadWraps();
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, casterBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(casters.size() * sizeof(Caster)), casters.data(),
                 GL_STREAM_DRAW);
    // Only their far sides: the near ones lie over hollows, which would darken.
    glFrontFace(GL_CW);
    glDrawElementsInstanced(GL_TRIANGLES, Wrap::Rings * Wrap::Around * 6, GL_UNSIGNED_SHORT, nullptr,
                            static_cast<GLsizei>(casters.size()));
    // The hulls stay for later frames; only the casters must be added again.
    casters.clear();
    return true;
}

} // namespace engine
