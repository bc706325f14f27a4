#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/painter.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine::ui {

/// Draws the interface. Needs the graphics device; make one after it and let it go before it.
class Overlay {
public:
    explicit Overlay(GraphicsDevice& device) : device(device), painter(device) {}

    /// Works out what the others draw. What is seen for the first time may hold this frame up for about so
    /// many seconds.
    void Begin(double patience);
    /// Has a picture ready before it is seen.
    void Prepare(const std::string& picture);
    /// The panels that hang in the world: after the world, before GraphicsDevice::BeginOverlay.
    void DrawPanels();
    /// Everything on the screen, after BeginOverlay.
    void Draw();

private:
    /// Where an element's shapes begin in its canvas's list, and where they began in the last one.
    struct Start {
        std::size_t now = 0;
        std::size_t last = 0;
    };
    /// Paints what has changed anew, and takes over the rest from the last picture.
    void Collect(SeenElement& seen, Start parent, bool anew);
    void CollectInner(const SeenElement& parent, Rect& rect, Start parentsStart, bool anew);

    GraphicsDevice& device;
    Painter painter;
    std::vector<const Canvas*> screen;
    std::vector<const Canvas*> boards;
    std::size_t onBoards = 0; ///< shapes of them all
    static constexpr std::uint64_t Unfinished = ~std::uint64_t{0};
    std::uint64_t collected = Unfinished;
    Bounds view;
};

/// From a point of the window or picture, in pixels from its upper left corner, to the screen's canvas. The
/// interface keeps its proportions and stands in the middle.
glm::vec2 ToCanvas(glm::vec2 pixel, glm::vec2 pictureSize);

} // namespace engine::ui
