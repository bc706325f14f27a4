#include "engine/render/sky_painter.h"

#include "engine/render/buffer_offset.h"
#include "engine/render/device.h"

#include <GLES3/gl3.h>
#include <glm/common.hpp>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <cmath>
#include <random>

namespace engine {

namespace {

constexpr const char* VertexCode = R"(
layout(location = 0) in vec2 place;
layout(location = 1) in vec4 colour;
out vec4 tone;
void main()
{
    gl_Position = vec4(place, 1.0, 1.0);
    tone = colour;
})";

// A gradient this dark shows its steps in eight bits, so the steps are broken up by a little noise.
constexpr const char* FragmentCode = R"(
in vec4 tone;
out vec4 result;
void main()
{
    float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    result = vec4(Shown(tone.rgb) + (noise - 0.5) / 255.0, tone.a);
})";

struct Vertex {
    glm::vec2 place;
    glm::vec4 colour;
};

void AddQuad(std::vector<Vertex>& vertices, glm::vec2 low, glm::vec2 high, const glm::vec4& lowColour,
             const glm::vec4& highColour)
{
    const Vertex a{low, lowColour};
    const Vertex b{{high.x, low.y}, lowColour};
    const Vertex c{high, highColour};
    const Vertex d{{low.x, high.y}, highColour};
    vertices.insert(vertices.end(), {a, b, c, a, c, d});
}

} // namespace

SkyPainter::SkyPainter() : shader("sky", VertexCode, FragmentCode)
{
    glGenVertexArrays(1, &vertexArray);
    glGenBuffers(1, &buffer);
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glEnableVertexAttribArray(0);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), nullptr);
    glEnableVertexAttribArray(1);
    glVertexAttribPointer(1, 4, GL_FLOAT, GL_FALSE, sizeof(Vertex), BufferOffset(offsetof(Vertex, colour)));
}

SkyPainter::~SkyPainter()
{
    glDeleteBuffers(1, &buffer);
    glDeleteVertexArrays(1, &vertexArray);
}

void SkyPainter::Draw(GraphicsDevice& device, const Sky& sky, float cameraHeight)
{
    if (sky.steps.empty()) {
        return;
    }
    std::vector<Vertex> vertices;
    const auto height = [](float share) { return share * 2 - 1; };
    float lastHeight = -1;
    glm::vec4 last(sky.steps.front().colour.Light(), 1);
    for (const Sky::Step& step : sky.steps) {
        const glm::vec4 colour(step.colour.Light(), 1);
        if (height(step.height) > lastHeight) {
            AddQuad(vertices, {-1, lastHeight}, {1, height(step.height)}, last, colour);
        }
        lastHeight = height(step.height);
        last = colour;
    }
    if (lastHeight < 1) {
        AddQuad(vertices, {-1, lastHeight}, {1, 1}, last, last);
    }

    // Stars lie still in the picture but for a slow drift, as far things do when the camera rises.
    std::minstd_rand random(7);
    std::uniform_real_distribution<float> share(0, 1);
    const glm::vec2 pixel = 2.0f / glm::vec2(device.WorldSize());
    const float unit = static_cast<float>(device.WorldSize().y) / 960;
    for (int i = 0; i < sky.stars; ++i) {
        const float x = share(random) * 2 - 1;
        const float y = 1 - 2 * std::fmod(share(random) + cameraHeight * .004f + 64, 1.0f);
        const float size = unit * (share(random) < .12f ? 1.5f : .6f + .5f * share(random));
        // They fade towards the bright horizon.
        const float shine = (.25f + .75f * share(random)) * glm::min(1.0f, (y + .55f) * .9f);
        if (shine <= 0) {
            continue;
        }
        const glm::vec4 colour(.85f, .85f, 1, shine);
        const glm::vec2 reach = pixel * size;
        const Vertex top{{x, y + reach.y}, colour};
        const Vertex bottom{{x, y - reach.y}, colour};
        const Vertex left{{x - reach.x, y}, colour};
        const Vertex right{{x + reach.x, y}, colour};
        vertices.insert(vertices.end(), {left, bottom, right, left, right, top});
    }

    shader.Use();
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(),
                 GL_STREAM_DRAW);
    glDisable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_FALSE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(vertices.size()));
    device.CountDraw();
}

} // namespace engine
