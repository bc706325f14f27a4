#include "engine/render/sky_painter.h"

#include "engine/base/share.h"
#include "engine/render/buffer_offset.h"
#include "engine/render/device.h"

#include <GLES3/gl3.h>
#include <glm/common.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <algorithm>
#include <cmath>
#include <iterator>

namespace engine {

namespace {

constexpr const char* SkyVertexCode = R"(
layout(location = 0) in vec2 place;
layout(location = 1) in vec3 light;
layout(location = 2) in float star;
out vec3 tone;
void main()
{
    gl_Position = vec4(place, 1.0, 1.0);
    tone = mix(Shown(light), Shown(vec3(0.85, 0.85, 1.0)), star);
})";

// A gradient this dark shows its steps in eight bits, so the steps are broken up by a little noise.
constexpr const char* SkyFragmentCode = R"(
in vec3 tone;
out vec4 result;
void main()
{
    float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    result = vec4(tone + (noise - 0.5) / 255.0, 1.0);
})";

struct Vertex {
    glm::vec2 place;
    glm::vec3 light;
    float star; ///< how much of one shines there
};

glm::vec3 LightAt(const Sky& sky, float height)
{
    const auto above = std::ranges::upper_bound(sky.steps, height, {}, &Sky::Step::height);
    const auto below = above == sky.steps.begin() ? above : std::prev(above);
    if (above == below || above == sky.steps.end()) {
        return below->colour.Light();
    }
    return glm::mix(below->colour.Light(), above->colour.Light(),
                    (height - below->height) / (above->height - below->height));
}

} // namespace

SkyPainter::SkyPainter() : shader("sky", SkyVertexCode, SkyFragmentCode)
{
    glGenVertexArrays(1, &vertexArray);
    glGenBuffers(1, &buffer);
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glEnableVertexAttribArray(0);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), nullptr);
    glEnableVertexAttribArray(1);
    glVertexAttribPointer(1, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), BufferOffset(offsetof(Vertex, light)));
    glEnableVertexAttribArray(2);
    glVertexAttribPointer(2, 1, GL_FLOAT, GL_FALSE, sizeof(Vertex), BufferOffset(offsetof(Vertex, star)));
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
    // In bands so narrow that the corners' colours will do.
    std::vector<float> edges{0};
    const auto climb = [&edges](float height) {
        const float from = edges.back();
        for (int third = 1; third <= 3 && height > from; ++third) {
            edges.push_back(glm::mix(from, height, static_cast<float>(third) / 3));
        }
    };
    for (const Sky::Step& step : sky.steps) {
        climb(step.height);
    }
    climb(1);
    for (std::size_t i = 1; i < edges.size(); ++i) {
        const auto corner = [&](float x, float height) {
            return Vertex{{x, height * 2 - 1}, LightAt(sky, height), 0};
        };
        const Vertex a = corner(-1, edges[i - 1]);
        const Vertex b = corner(1, edges[i]);
        vertices.insert(vertices.end(), {a, corner(1, edges[i - 1]), b, a, b, corner(-1, edges[i])});
    }

    // Stars lie still in the picture but for a slow drift, as far things do when the camera rises.
    std::minstd_rand random(7);
    const auto share = [&random] { return Share(random); };
    const glm::vec2 pixel = 2.0f / glm::vec2(device.WorldSize());
    const float unit = static_cast<float>(device.WorldSize().y) / 960;
    for (int i = 0; i < sky.stars; ++i) {
        const float x = share() * 2 - 1;
        const float y = 1 - 2 * std::fmod(share() + cameraHeight * .004f + 64, 1.0f);
        const float size = unit * (share() < .12f ? 1.5f : .6f + .5f * share());
        // They fade towards the bright horizon.
        const float shine = (.25f + .75f * share()) * glm::min(1.0f, (y + .55f) * .9f);
        if (shine <= 0) {
            continue;
        }
        const glm::vec3 behind = LightAt(sky, (y + 1) / 2);
        const glm::vec2 reach = pixel * size;
        const Vertex top{{x, y + reach.y}, behind, shine};
        const Vertex bottom{{x, y - reach.y}, behind, shine};
        const Vertex left{{x - reach.x, y}, behind, shine};
        const Vertex right{{x + reach.x, y}, behind, shine};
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
    glDisable(GL_BLEND);
    glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(vertices.size()));
    device.CountDraw();
}

} // namespace engine
