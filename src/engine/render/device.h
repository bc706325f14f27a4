#pragma once

#include "engine/render/image.h"

#include <glm/vec2.hpp>

#include <cstdint>
#include <string>

struct SDL_Window;

namespace engine {

/// The OpenGL context with its window and the picture that every frame is drawn into. A frame has two
/// stages: first the world, multisampled and with depth; then, after BeginOverlay, what lies flat on top.
/// Without a window the same picture is drawn offscreen.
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
    void BeginOverlay();
    /// Shows the picture in the window, if there is one.
    void EndFrame();

    /// Pixels of the picture, whatever the size of the window.
    glm::ivec2 Size() const { return size; }
    void Resize(glm::ivec2 to);
    /// Gives the picture the window's size.
    void FitWindow();
    /// The frame drawn last.
    Image Read() const;

    SDL_Window* Window() const { return window; }
    int DrawCalls() const { return drawCalls; }
    /// Everything that draws counts its calls here.
    void CountDraw() { ++drawCalls; }

private:
    void MakeTargets();
    void FreeTargets();

    static std::uint32_t current;
    static std::uint32_t last;

    SDL_Window* window = nullptr;
    void* context = nullptr;
    bool visible;
    glm::ivec2 size;
    unsigned worldTarget = 0;
    unsigned worldColour = 0;
    unsigned worldDepth = 0;
    unsigned flatTarget = 0;
    unsigned flatColour = 0;
    bool inOverlay = false;
    int drawCalls = 0;
};

} // namespace engine
