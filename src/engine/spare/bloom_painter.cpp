/*
 * Copies the frame, keeps its bright parts, shrinks them step by step, adds the steps back
 * together on the way up and lays the result over the frame. Canvas 0 holds the copy at full size,
 * and canvas i + 1 has the size of step i. BloomEffect holds the settings and makes the painter at
 * its first Draw. Each pass goes through Spread, which needs its shader in use and the GL state
 * that Draw has set.
 */
#include "engine/spare/bloom_painter.h"

#include "engine/render/whole_picture.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// Joined in front of each fragment shader below, which rely on its inputs and on Around(). The
// four samples lie on the diagonals; with linear filtering, a reach of 1 while halving an even
// size averages 4 by 4 source pixels.
constexpr const char* SampleCode = R"(
in vec2 at;
uniform sampler2D picture;
uniform vec2 reach;
out vec4 result;
vec3 Around()
{
    return 0.25 * (texture(picture, at + reach).rgb + texture(picture, at - reach).rgb
        + texture(picture, at + vec2(reach.x, -reach.y)).rgb + texture(picture, at + vec2(-reach.x, reach.y)).rgb);
}
)";

// What is under the threshold fades out over the knee below it.
constexpr const char* PrefilterCode = R"(
uniform vec4 knee;
void main()
{
    vec3 colour = Around();
    float brightness = max(colour.r, max(colour.g, colour.b));
    float soft = clamp(brightness - knee.y, 0.0, knee.z);
    float kept = max(soft * soft * knee.w, brightness - knee.x) / max(brightness, 0.00001);
    result = vec4(colour * kept, 1.0);
})";

constexpr const char* BoxCode = R"(
void main()
{
    result = vec4(Around(), 1.0);
})";

constexpr const char* ApplyCode = R"(
uniform float intensity;
void main()
{
    result = vec4(Around() * intensity, 1.0);
})";

} // namespace

// Both are defined here because the header only declares BloomPainter, and the unique_ptr needs
// the whole type to delete it.
BloomEffect::BloomEffect() = default;
BloomEffect::~BloomEffect() = default;

void BloomEffect::Draw(glm::ivec2 size)
{
    // The painter makes GL objects, so this needs a current context. It is kept so that its
    // canvases serve later pictures.
    if (!painter) {
        painter = std::make_unique<BloomPainter>();
    }
    painter->Draw(size, *this);
}

BloomPainter::BloomPainter()
    : prefilter("bloom prefilter", WholePictureCode, std::string(SampleCode) + PrefilterCode),
      box("bloom box", WholePictureCode, std::string(SampleCode) + BoxCode),
      apply("bloom", WholePictureCode, std::string(SampleCode) + ApplyCode)
{
    glGenVertexArrays(1, &vertexArray);
}

BloomPainter::~BloomPainter()
{
    for (const Canvas& canvas : canvases) {
        glDeleteFramebuffers(1, &canvas.target);
        glDeleteTextures(1, &canvas.texture);
    }
    glDeleteVertexArrays(1, &vertexArray);
}

std::vector<glm::ivec2> BloomPainter::StepSizes(glm::ivec2 size, int iterations)
{
    std::vector<glm::ivec2> sizes{size / 2};
    // There is always one size, even for 0 iterations. 100x60 gives 50x30, 25x15, 12x7 and 6x3,
    // and then stops however many are asked for, because 3x1 has a side under 2.
    while (static_cast<int>(sizes.size()) < std::min(iterations, 16) && sizes.back().x / 2 >= 2 &&
           sizes.back().y / 2 >= 2) {
        sizes.push_back(sizes.back() / 2);
    }
    return sizes;
}

BloomPainter::Canvas& BloomPainter::CanvasFor(std::size_t step, glm::ivec2 size)
{
    // Growing may move the canvases and leave earlier references dangling. Draw makes room for all
    // its steps beforehand, so its references stay valid.
    canvases.resize(std::max(canvases.size(), step + 1));
    Canvas& canvas = canvases[step];
    if (canvas.size == size) {
        return canvas;
    }
    if (canvas.texture == 0) {
        glGenTextures(1, &canvas.texture);
        glGenFramebuffers(1, &canvas.target);
    }
    canvas.size = size;
    glBindTexture(GL_TEXTURE_2D, canvas.texture);
    // Only sets the storage aside, with undefined contents: a pass has to fill the canvas without
    // blending before it is read.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) {
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    }
    for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) {
        glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, canvas.target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, canvas.texture, 0);
    return canvas;
}

void BloomPainter::Spread(const Shader& shader, const Canvas& from, unsigned target, glm::ivec2 size,
                          float reach)
{
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glViewport(0, 0, size.x, size.y);
    glBindTexture(GL_TEXTURE_2D, from.texture);
    // `reach` counts pixels of the source, not of the target; the shader wants shares of the
    // texture.
    const glm::vec2 pixels = reach / glm::vec2(from.size);
    glUniform2f(shader.Uniform("reach"), pixels.x, pixels.y);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

void BloomPainter::Draw(glm::ivec2 size, const BloomEffect& effect)
{
    if (size.x < 2 || size.y < 2) {
        return;
    }
    GLint frame = 0;
    // Asked before CanvasFor, which binds framebuffers of its own. The last pass draws back into
    // this one.
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &frame);
    const std::vector<glm::ivec2> sizes = StepSizes(size, effect.iterations);
    canvases.resize(std::max(canvases.size(), sizes.size() + 1));
    for (std::size_t i = 0; i < sizes.size(); ++i) {
        CanvasFor(i + 1, sizes[i]);
    }
    const Canvas& whole = CanvasFor(0, size);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLuint>(frame));
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, whole.target);
    // The frame can't be sampled while it is drawn into, so the prefilter reads a copy.
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);

    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    glActiveTexture(GL_TEXTURE0);
    glBindVertexArray(vertexArray);
    prefilter.Use();
    // With threshold 1 and softThreshold .5 the knee is .5 and the shader gets 1, .5, 1 and about
    // .5. Brightness .75 then keeps .25 * .25 * .5 = .031 of itself, and at 1.5 the curve meets
    // the straight line at .5. The small addend avoids dividing by 0 when there is no knee.
    const float knee = effect.threshold * effect.softThreshold;
    glUniform4f(prefilter.Uniform("knee"), effect.threshold, effect.threshold - knee, 2 * knee,
                .25f / (knee + .00001f));
    Spread(prefilter, whole, canvases[1].target, sizes[0], 1);

    box.Use();
    for (std::size_t i = 1; i < sizes.size(); ++i) {
        Spread(box, canvases[i], canvases[i + 1].target, sizes[i], 1);
    }
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE);
    // Three steps go down 1 to 2 to 3, then up 3 to 2 to 1, each adding to what the way down left
    // there. With a single step neither loop runs.
    for (std::size_t i = sizes.size() - 1; i > 0; --i) {
        Spread(box, canvases[i + 1], canvases[i].target, sizes[i - 1], .5f);
    }
    // Without blending the last pass replaces the frame instead of adding to it.
    if (effect.debug) {
        glDisable(GL_BLEND);
    }
    apply.Use();
    // A negative base would make pow give NaN, hence the limit at 0. An intensity of .5 adds about
    // .22 of the light.
    glUniform1f(apply.Uniform("intensity"), std::pow(std::max(effect.intensity, 0.0f), 2.2f));
    Spread(apply, canvases[1], static_cast<unsigned>(frame), size, .5f);
}

} // namespace engine
