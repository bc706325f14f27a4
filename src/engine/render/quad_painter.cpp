#include "engine/render/quad_painter.h"

#include "engine/render/buffer_offset.h"
#include "engine/render/device.h"
#include "engine/render/texture.h"

#include <GLES3/gl3.h>
#include <glm/common.hpp>
#include <glm/gtc/type_ptr.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr const char* VertexCode = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 colour;
uniform mat4 viewProjection;
out vec2 at;
out vec4 tint;
void main()
{
    gl_Position = viewProjection * vec4(place, 1.0);
    at = texturePlace;
    tint = colour;
})";

constexpr const char* FragmentCode = R"(
in vec2 at;
in vec4 tint;
uniform sampler2D picture;
out vec4 result;
void main()
{
    result = texture(picture, at) * tint;
})";

} // namespace

QuadPainter::QuadPainter(GraphicsDevice& owner) : device(owner), shader("quads", VertexCode, FragmentCode)
{
    glGenVertexArrays(1, &vertexArray);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    for (GLuint place = 0; place < 3; ++place) {
        glEnableVertexAttribArray(place);
    }
}

QuadPainter::~QuadPainter()
{
    glDeleteBuffers(1, &vertexBuffer);
    glDeleteBuffers(1, &indexBuffer);
    glDeleteVertexArrays(1, &vertexArray);
}

void QuadPainter::Add(const Texture& picture, int order, const glm::vec3& middle, const glm::vec3& right,
                      const glm::vec3& up, const Colour& tint, bool additive)
{
    const auto byte = [](float share) {
        return static_cast<std::uint8_t>(std::lround(glm::clamp(share, 0.0f, 1.0f) * 255));
    };
    const std::array colour{byte(tint.r * tint.a), byte(tint.g * tint.a), byte(tint.b * tint.a),
                            additive ? std::uint8_t{0} : byte(tint.a)};
    auto group = std::ranges::find_if(
        groups, [&](const Group& known) { return known.order == order && known.picture == &picture; });
    if (group == groups.end()) {
        group =
            groups.insert(std::ranges::upper_bound(groups, order, {}, &Group::order), {order, &picture, {}});
    }
    std::vector<Vertex>& list = group->vertices;
    list.push_back({middle - right - up, {0, 1}, colour});
    list.push_back({middle + right - up, {1, 1}, colour});
    list.push_back({middle + right + up, {1, 0}, colour});
    list.push_back({middle - right + up, {0, 0}, colour});
}

void QuadPainter::Draw(const glm::mat4& viewProjection)
{
    vertices.clear();
    for (const Group& group : groups) {
        vertices.insert(vertices.end(), group.vertices.begin(), group.vertices.end());
    }
    if (vertices.empty()) {
        return;
    }
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(),
                 GL_STREAM_DRAW);
    if (vertices.size() / 4 > indexedQuads) {
        indexedQuads = vertices.size() / 4 * 2;
        std::vector<std::uint32_t> indices;
        for (std::uint32_t first = 0; first < indexedQuads * 4; first += 4) {
            indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        }
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(std::uint32_t)),
                     indices.data(), GL_STATIC_DRAW);
    }

    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), nullptr);
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), BufferOffset(offsetof(Vertex, texture)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          BufferOffset(offsetof(Vertex, colour)));

    shader.Use();
    glUniformMatrix4fv(shader.Uniform("viewProjection"), 1, GL_FALSE, glm::value_ptr(viewProjection));
    glDisable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_FALSE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // Shadows lie on the very ground that they darken.
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(-2, -8);
    std::size_t first = 0;
    for (Group& group : groups) {
        if (group.vertices.empty()) {
            continue;
        }
        const std::size_t indexCount = group.vertices.size() / 4 * 6;
        group.picture->Bind();
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(indexCount), GL_UNSIGNED_INT,
                       BufferOffset(first * sizeof(std::uint32_t)));
        device.CountDraw();
        first += indexCount;
        group.vertices.clear();
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
}

} // namespace engine
