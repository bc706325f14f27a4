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

constexpr GLsizei Size = ShadowMap::Pixels;

} // namespace

ShadowMap::ShadowMap()
{
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT16, Size, Size, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT,
                 nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);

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

void ShadowMap::Aim(const Camera& camera, const DirectionalLight& light, float depth)
{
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
    const float side = std::ceil(glm::max(seen.Size().x, seen.Size().y) * 1.02f);
    pixel = side / static_cast<float>(Size);
    const glm::vec2 low = glm::floor(glm::vec2(seen.Centre() - side / 2) / pixel) * pixel;
    // What stands above the picture may still shade it, as far as the light crosses the stage.
    const float towardsLight = 2 * depth / glm::max(.3f, std::abs(glm::normalize(light.heading).z));
    viewProjection =
        glm::orthoLH_NO(low.x, low.x + side, low.y, low.y + side, seen.low.z - towardsLight, seen.high.z) *
        view;
}

void ShadowMap::Begin()
{
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &frameTarget);
    glGetIntegerv(GL_VIEWPORT, frameView);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glViewport(0, 0, Size, Size);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    // The outermost pixels stay empty: what lies beyond the map takes its light from them.
    glEnable(GL_SCISSOR_TEST);
    glScissor(1, 1, Size - 2, Size - 2);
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
