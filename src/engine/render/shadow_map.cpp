#include "engine/render/shadow_map.h"

#include "engine/render/box.h"
#include "engine/render/camera.h"
#include "engine/render/environment.h"
#include "engine/scene/object.h"

#include <GLES3/gl3.h>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>

#include <cmath>

namespace engine {

namespace {

constexpr int Most = 2048; // pixels along a side
// Of the picture's pixels; its edges are smoothed, and with these look the same as with all.
constexpr float Fineness = 0.8f;

} // namespace

ShadowMap::ShadowMap()
{
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);

    Resize(glm::ivec2(1));

    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &target);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture, 0);
    const GLenum none = GL_NONE;
    glDrawBuffers(1, &none);
    glReadBuffer(GL_NONE);
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
}

ShadowMap::~ShadowMap()
{
    glDeleteFramebuffers(1, &target);
    glDeleteTextures(1, &texture);
}

void ShadowMap::Resize(const glm::ivec2& pixels)
{
    if (size != pixels) {
        size = pixels;
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT16, size.x, size.y, 0, GL_DEPTH_COMPONENT,
                     GL_UNSIGNED_SHORT, nullptr);
    }
}

void ShadowMap::Aim(const Camera& camera, const DirectionalLight& light, float depth,
                    const glm::ivec2& picture)
{
    Resize(glm::clamp(glm::ivec2(glm::vec2(picture) * Fineness), 1, Most));
    const glm::mat4 view = glm::lookAtLH(glm::vec3(0), light.heading, glm::vec3(0, 1, 0));
    const glm::vec3 eye = camera.Owner().WorldPosition();
    Box seen;
    for (const glm::vec2 corner : {glm::vec2(0, 0), glm::vec2(0, 1), glm::vec2(1, 0), glm::vec2(1, 1)}) {
        const glm::vec3 way = camera.ToWorld(corner, 1) - eye;
        for (const float z : {-depth, depth}) {
            const float distance = way.z > .01f ? (z - eye.z) / way.z : 0;
            const glm::vec3 point = eye + way * glm::clamp(distance, 0.0f, camera.farthest);
            seen.Add(glm::vec3(view * glm::vec4(point, 1)));
        }
    }
    // Whole pixels and a steady size, or the shadows' edges crawl while the camera moves.
    const glm::vec2 sides = glm::ceil(glm::vec2(seen.Size()) * 1.02f);
    const glm::vec2 step = sides / glm::vec2(size);
    pixel = glm::max(step.x, step.y);
    const glm::vec2 low = glm::floor((glm::vec2(seen.Centre()) - sides / 2.0f) / step) * step;
    // What stands above the picture may still shade it, as far as the light crosses the stage.
    const float towardsLight = 2 * depth / glm::max(.3f, std::abs(glm::normalize(light.heading).z));
    viewProjection = glm::orthoLH_NO(low.x, low.x + sides.x, low.y, low.y + sides.y,
                                     seen.low.z - towardsLight, seen.high.z) *
                     view;
}

void ShadowMap::Begin()
{
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &frameTarget);
    glGetIntegerv(GL_VIEWPORT, frameView);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glViewport(0, 0, size.x, size.y);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    // The outermost pixels stay empty: what lies beyond the map takes its light from them.
    glEnable(GL_SCISSOR_TEST);
    glScissor(1, 1, size.x - 2, size.y - 2);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(2, 4);
}

void ShadowMap::End()
{
    glDisable(GL_POLYGON_OFFSET_FILL);
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(frameTarget));
    glViewport(frameView[0], frameView[1], frameView[2], frameView[3]);
}

void ShadowMap::Bind(unsigned unit) const
{
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, texture);
}

} // namespace engine
