#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/painter.h"

#include <cstdint>
#include <vector>

namespace engine::ui {

/// Draws the interface. Needs the graphics device; make one after it and let it go before it.
class Overlay {
public:
    explicit Overlay(GraphicsDevice& device) : device(device), painter(device) {}

    /// Before the others. What is seen for the first time may hold this frame up for about so many seconds.
    void Begin(double patience) { painter.Begin(patience); }
    /// The panels that hang in the world: after the world, before GraphicsDevice::BeginOverlay.
    void DrawPanels();
    /// Everything on the screen, after BeginOverlay.
    void Draw();

private:
    struct Layer {
        const Canvas* canvas;
        Painter::Shapes shapes;
    };
    void Collect(std::vector<Layer>& layers, bool inWorld, const Canvas* root);
    void Show(std::vector<Layer>& layers, const glm::mat4& toPicture);

    GraphicsDevice& device;
    Painter painter;
    std::vector<Layer> screen;
    std::vector<Layer> panel;
    static constexpr std::uint64_t Unfinished = ~std::uint64_t{0};
    std::uint64_t drawn = Unfinished;
};

/// From a point of the window or picture, in pixels from its upper left corner, to the screen's canvas. The
/// interface keeps its proportions and stands in the middle.
glm::vec2 ToCanvas(glm::vec2 pixel, glm::vec2 pictureSize);

} // namespace engine::ui
