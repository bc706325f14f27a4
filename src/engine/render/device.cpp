#include "engine/render/device.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <glm/common.hpp>

#include <algorithm>
#include <array>
#include <stdexcept>

namespace engine {

std::uint32_t GraphicsDevice::current = 0;
std::uint32_t GraphicsDevice::last = 0;

GraphicsDevice::GraphicsDevice(const std::string& title, glm::ivec2 wanted, bool isVisible)
    : visible(isVisible), size(wanted)
{
    if (!visible) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    }
    const auto fail = [](const char* what) {
        const std::string error = std::string(what) + ": " + SDL_GetError();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw std::runtime_error(error);
    };
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        throw std::runtime_error(std::string("No display: ") + SDL_GetError());
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    const Uint32 flags =
        SDL_WINDOW_OPENGL | (visible ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI : SDL_WINDOW_HIDDEN);
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                              flags);
    if (!window) {
        fail("No window");
    }
    context = SDL_GL_CreateContext(window);
    if (!context) {
        SDL_DestroyWindow(window);
        fail("No OpenGL ES 3.0");
    }
    SDL_GL_SetSwapInterval(visible ? 1 : 0);
    MakeTargets();
    current = ++last;
}

GraphicsDevice::~GraphicsDevice()
{
    FreeTargets();
    current = 0;
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void GraphicsDevice::MakeTargets()
{
    GLint mostSamples = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &mostSamples);
    const GLsizei samples = std::min(4, mostSamples);

    glGenRenderbuffers(1, &worldColour);
    glBindRenderbuffer(GL_RENDERBUFFER, worldColour);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, size.x, size.y);
    glGenRenderbuffers(1, &worldDepth);
    glBindRenderbuffer(GL_RENDERBUFFER, worldDepth);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH_COMPONENT24, size.x, size.y);
    glGenFramebuffers(1, &worldTarget);
    glBindFramebuffer(GL_FRAMEBUFFER, worldTarget);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, worldColour);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, worldDepth);

    glGenRenderbuffers(1, &flatColour);
    glBindRenderbuffer(GL_RENDERBUFFER, flatColour);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, size.x, size.y);
    glGenFramebuffers(1, &flatTarget);
    glBindFramebuffer(GL_FRAMEBUFFER, flatTarget);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, flatColour);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
        throw std::runtime_error("The graphics chip can't draw into a picture of this size");
    }
}

void GraphicsDevice::FreeTargets()
{
    const std::array framebuffers{worldTarget, flatTarget};
    const std::array renderbuffers{worldColour, worldDepth, flatColour};
    glDeleteFramebuffers(static_cast<GLsizei>(framebuffers.size()), framebuffers.data());
    glDeleteRenderbuffers(static_cast<GLsizei>(renderbuffers.size()), renderbuffers.data());
}

void GraphicsDevice::Resize(glm::ivec2 to)
{
    to = glm::max(to, 1);
    if (to != size) {
        FreeTargets();
        size = to;
        MakeTargets();
    }
}

void GraphicsDevice::FitWindow()
{
    glm::ivec2 shown;
    SDL_GL_GetDrawableSize(window, &shown.x, &shown.y);
    Resize(shown);
}

void GraphicsDevice::BeginFrame()
{
    inOverlay = false;
    drawCalls = 0;
    glBindFramebuffer(GL_FRAMEBUFFER, worldTarget);
    glViewport(0, 0, size.x, size.y);
    glDepthMask(GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void GraphicsDevice::BeginOverlay()
{
    if (inOverlay) {
        return;
    }
    inOverlay = true;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, worldTarget);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, flatTarget);
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    // Tells tile-based chips that the samples needn't be written to memory.
    const std::array<GLenum, 2> done{GL_COLOR_ATTACHMENT0, GL_DEPTH_ATTACHMENT};
    glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLsizei>(done.size()), done.data());
    glBindFramebuffer(GL_FRAMEBUFFER, flatTarget);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
}

void GraphicsDevice::EndFrame()
{
    BeginOverlay();
    if (!visible) {
        return;
    }
    glm::ivec2 shown;
    SDL_GL_GetDrawableSize(window, &shown.x, &shown.y);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, flatTarget);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, shown.x, shown.y, GL_COLOR_BUFFER_BIT,
                      shown == size ? GL_NEAREST : GL_LINEAR);
    SDL_GL_SwapWindow(window);
}

Image GraphicsDevice::Read() const
{
    Image image{size.x, size.y, {}};
    const std::size_t row = static_cast<std::size_t>(size.x) * 4;
    image.pixels.resize(row * static_cast<std::size_t>(size.y));
    glBindFramebuffer(GL_FRAMEBUFFER, flatTarget);
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    for (std::size_t top = 0, bottom = static_cast<std::size_t>(size.y) - 1; top < bottom; ++top, --bottom) {
        std::swap_ranges(image.pixels.begin() + static_cast<std::ptrdiff_t>(top * row),
                         image.pixels.begin() + static_cast<std::ptrdiff_t>((top + 1) * row),
                         image.pixels.begin() + static_cast<std::ptrdiff_t>(bottom * row));
    }
    return image;
}

} // namespace engine
