/*
 * Sets up a multisampled framebuffer whose picture ends in an ordinary texture. If the driver can
 * resolve samples by itself, the world is drawn straight into that texture; otherwise it goes into
 * a colour renderbuffer that Finish copies over. Whether `colour` is 0 tells the two ways apart. A
 * frame calls Bind, draws, then calls Finish before the texture is used.
 */
#include "engine/render/world_target.h"

#include <GLES3/gl3.h>
#include <SDL_video.h>

#include <algorithm>
#include <array>
#include <stdexcept>

namespace engine {

SmoothingInChip SmoothingInChip::Offered()
{
    SmoothingInChip chip;
    // Asked first, since a driver may return an address even for a function it doesn't support.
    if (SDL_GL_ExtensionSupported("GL_EXT_multisampled_render_to_texture")) {
        chip.attachTexture = reinterpret_cast<decltype(chip.attachTexture)>(
            SDL_GL_GetProcAddress("glFramebufferTexture2DMultisampleEXT"));
        chip.storeDepth = reinterpret_cast<decltype(chip.storeDepth)>(
            SDL_GL_GetProcAddress("glRenderbufferStorageMultisampleEXT"));
    }
    return chip;
}

WorldTarget::WorldTarget(glm::ivec2 wanted, SmoothingInChip chip) : size(wanted)
{
    glGenTextures(1, &texture);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, size.x, size.y);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) {
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    }
    for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) {
        glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    }
    glGenFramebuffers(1, &flat);
    glBindFramebuffer(GL_FRAMEBUFFER, flat);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);

    GLint mostSamples = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &mostSamples);
    const GLsizei samples = std::min(4, mostSamples);
    // Looks at the framebuffer that is bound at the moment, so `target` must stay bound until the
    // last check.
    const auto isComplete = [] {
        return glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    };
    glGenFramebuffers(1, &target);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glGenRenderbuffers(1, &depth);
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
    if (chip.attachTexture && chip.storeDepth) {
        chip.attachTexture(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0, samples);
        chip.storeDepth(GL_RENDERBUFFER, samples, GL_DEPTH_COMPONENT24, size.x, size.y);
        // Leaves `colour` at 0, by which Finish knows that there is nothing to copy.
        if (isComplete()) {
            return;
        }
    }
    // Also reached when the chip's own way proved incomplete: the same depth buffer then gets new
    // storage, and the colour buffer takes the texture's place in `target`.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH_COMPONENT24, size.x, size.y);
    glGenRenderbuffers(1, &colour);
    glBindRenderbuffer(GL_RENDERBUFFER, colour);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, size.x, size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colour);
    if (!isComplete()) {
        throw std::runtime_error("The graphics chip can't draw into a picture of this size");
    }
}

WorldTarget::~WorldTarget()
{
    // Names that are still 0 are ignored by the delete calls.
    const std::array framebuffers{flat, target};
    const std::array renderbuffers{colour, depth};
    glDeleteFramebuffers(static_cast<GLsizei>(framebuffers.size()), framebuffers.data());
    glDeleteRenderbuffers(static_cast<GLsizei>(renderbuffers.size()), renderbuffers.data());
    glDeleteTextures(1, &texture);
}

void WorldTarget::Bind() const
{
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glViewport(0, 0, size.x, size.y);
}

void WorldTarget::Finish() const
{
    glBindFramebuffer(GL_READ_FRAMEBUFFER, target);
    if (colour != 0) {
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, flat);
        // Resolving samples needs rectangles of the same size and place on both sides, so nothing
        // can be scaled here.
        glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    // Tells tile-based chips what needn't be written to memory.
    const std::array<GLenum, 2> done{GL_DEPTH_ATTACHMENT, GL_COLOR_ATTACHMENT0};
    // Depth comes first in the list, so a count of 1 drops depth alone: without a colour buffer
    // the attachment is the finished texture itself. This must follow the copy, as the samples are
    // undefined afterwards.
    glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, colour != 0 ? 2 : 1, done.data());
}

} // namespace engine
