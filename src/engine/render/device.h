#pragma once

#include "engine/render/image.h"
#include "engine/render/shader.h"
#include "engine/render/world_target.h"

#include <glm/vec2.hpp>

#include <cstdint>
#include <memory>
#include <string>

struct SDL_Window;

namespace engine {

/// The OpenGL context with its window or, without one, the picture that takes its place. A frame has two
/// stages: first the world, multisampled and with depth; then, after BeginOverlay, what lies flat on top. On
/// very fine displays the world has fewer pixels than the rest.
class GraphicsDevice {
public:
    /// Throws std::runtime_error when there is no display or no OpenGL ES 3.0.
    GraphicsDevice(const std::string& title, glm::ivec2 size, bool visible);
    ~GraphicsDevice();
    GraphicsDevice(const GraphicsDevice&) = delete;
    GraphicsDevice& operator=(const GraphicsDevice&) = delete;

    /// Counts the contexts there have been; 0 while there is none. What was uploaded into another one is lost
    /// and has to be uploaded again.
    static std::uint32_t Context() { return current; }

    void BeginFrame();
    /// Before each camera draws. What it needs of other targets comes first: leaving a picture that has been
    /// begun makes a phone's chip store it and fetch it again.
    void Clear();
    void BeginOverlay();
    /// Shows the picture in the window, if there is one.
    void EndFrame();

    /// Pixels of the whole picture.
    glm::ivec2 Size() const { return size; }
    glm::ivec2 WorldSize() const { return world->Size(); }
    /// The window has another size now.
    void FitWindow();
    /// The frame drawn last. A window has shown it and kept nothing.
    Image Read() const;

    SDL_Window* Window() const { return window; }
    int DrawCalls() const { return drawCalls; }
    /// Everything that draws counts its calls here.
    void CountDraw() { ++drawCalls; }

private:
    void MakeTargets(glm::ivec2 to);
    void FreeFlatTarget();

    static std::uint32_t current;
    static std::uint32_t last;

    SDL_Window* window = nullptr;
    void* context = nullptr;
    bool visible;
    glm::ivec2 size;
    std::unique_ptr<WorldTarget> world;
    std::unique_ptr<Shader> stretch;
    unsigned noVertices = 0;
    unsigned flatTarget = 0; ///< the window, the world's own texture, or:
    unsigned flatColour = 0; ///< a picture of our own
    bool isCleared = false;
    bool inOverlay = false;
    int drawCalls = 0;
};

} // namespace engine
