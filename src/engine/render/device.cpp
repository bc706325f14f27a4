#include "engine/render/device.h"

#include "engine/render/whole_picture.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <glm/common.hpp>

#include <algorithm>
#include <stdexcept>

namespace engine {

namespace {

constexpr const char* StretchCode = R"(
in vec2 at;
uniform sampler2D picture;
out vec4 result;
void main()
{
    result = vec4(texture(picture, at).rgb, 1.0);
})";

/// The window's size, in its shape; on low screens with room for its title and the desktop's panels.
glm::ivec2 FitScreen(glm::ivec2 wanted)
{
    SDL_Rect screen;
    if (SDL_GetDisplayBounds(0, &screen) != 0) {
        return wanted;
    }
    const glm::vec2 room = 0.9f * glm::vec2(screen.w, screen.h) / glm::vec2(wanted);
    return glm::vec2(wanted) * std::min({1.0f, room.x, room.y});
}

} // namespace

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
    if (visible) {
        size = FitScreen(size);
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0); // what lies in the window's own picture is flat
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
    glGenVertexArrays(1, &noVertices);
    FitWindow(); // asks the chip, which would do all that it has been told before
    stretch = std::make_unique<Shader>("stretch", WholePictureCode, StretchCode);
    current = ++last;
}

GraphicsDevice::~GraphicsDevice()
{
    FreeFlatTarget();
    glDeleteVertexArrays(1, &noVertices);
    stretch = nullptr;
    world = nullptr;
    current = 0;
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void GraphicsDevice::MakeTargets(glm::ivec2 to)
{
    size = glm::max(to, 1);
    // Nobody sees the difference beyond; every pixel more costs heat.
    constexpr float mostAcross = 1080;
    const float share = std::min(1.0f, mostAcross / static_cast<float>(std::min(size.x, size.y)));
    const glm::ivec2 worldSize = glm::max(glm::ivec2(glm::round(glm::vec2(size) * share)), 1);
    FreeFlatTarget();
    world = nullptr; // before the next one takes its memory
    world = std::make_unique<WorldTarget>(worldSize);
    if (visible) {
        return;
    }
    if (worldSize == size) {
        flatTarget = world->Flat();
        return;
    }
    glGenRenderbuffers(1, &flatColour);
    glBindRenderbuffer(GL_RENDERBUFFER, flatColour);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, size.x, size.y);
    glGenFramebuffers(1, &flatTarget);
    glBindFramebuffer(GL_FRAMEBUFFER, flatTarget);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, flatColour);
}

void GraphicsDevice::FreeFlatTarget()
{
    if (flatColour != 0) {
        glDeleteFramebuffers(1, &flatTarget);
        glDeleteRenderbuffers(1, &flatColour);
    }
    flatTarget = flatColour = 0;
}

void GraphicsDevice::FitWindow()
{
    glm::ivec2 shown = size;
    if (visible) {
        SDL_GL_GetDrawableSize(window, &shown.x, &shown.y);
    }
    if (!world || shown != size) {
        MakeTargets(shown);
    }
}

void GraphicsDevice::BeginFrame()
{
    inOverlay = false;
    isCleared = false;
    drawCalls = 0;
    world->Bind();
}

void GraphicsDevice::Clear()
{
    glDepthMask(GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(isCleared ? GL_DEPTH_BUFFER_BIT : GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    isCleared = true;
}

void GraphicsDevice::BeginOverlay()
{
    if (inOverlay) {
        return;
    }
    inOverlay = true;
    if (!isCleared) {
        Clear();
    }
    world->Finish();
    glBindFramebuffer(GL_FRAMEBUFFER, flatTarget);
    glViewport(0, 0, size.x, size.y);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    if (flatTarget == world->Flat()) {
        return;
    }
    glDisable(GL_BLEND);
    stretch->Use();
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, world->Texture());
    glBindVertexArray(noVertices);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

void GraphicsDevice::EndFrame()
{
    BeginOverlay();
    if (visible) {
        SDL_GL_SwapWindow(window);
    }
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
