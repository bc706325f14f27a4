#pragma once

#include "engine/ui/painter.h"
#include "engine/ui/rect.h"

#include <functional>
#include <vector>

namespace engine::ui {

/// The interface is laid out for a screen of this size; the picture is scaled to the window as one. On taller
/// screens the canvases fill the safe area: their corner lies below 0, 0 then. What is to cover the whole
/// screen reaches out of its canvas on all sides.
inline constexpr glm::vec2 ScreenSize{1080, 1920};

/// The whole picture in the same units: more than the interface on screens of other proportions, which has it
/// in the middle.
glm::vec2 PictureSize();
/// Where a point of the interface lies in the picture, from 0 to 1, as cameras take it.
glm::vec2 ToPicture(glm::vec2 onCanvas);
glm::vec2 FromPicture(glm::vec2 inPicture);
/// What of the canvas is in the picture.
Bounds PictureBounds();

/// The root of a tree of elements, or a branch with a place of its own in the drawing order. Canvases with a
/// higher order lie on top; among equals, the later one in the tree.
class Canvas : public Part {
public:
    void OnAttach() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPresent() override { FitPicture(); }

    static void Describe(auto& self, auto& fields)
    {
        fields("order", self.order);
        fields("unitsPerMetre", self.unitsPerMetre);
    }

    int Order() const { return order; }
    void SetOrder(int to);

    /// Hangs in the world like a board: its object's transform places the canvas's middle, one unit of the
    /// world being as long as `unitsPerMetre` units of the canvas.
    bool IsInWorld() const { return unitsPerMetre > 0; }
    /// From the canvas to the world.
    glm::mat4 ToWorld() const;

    static const std::vector<Canvas*>& All();

    /// What its elements draw, those of canvases below it excepted. Kept by the Overlay from one picture to
    /// the next, with the list before it.
    Painter::Shapes shapes;
    Painter::Shapes lastShapes;

private:
    void FitPicture();

    int order = 0;
    float unitsPerMetre = 0;
};

/// Whether one element lies over another. False for two of which neither does.
bool IsDrawnAbove(const Object& upper, const Object& lower);

/// An element as it lies on the screen, with what it takes over from those above it.
struct SeenElement {
    Rect* rect = nullptr;
    Canvas* canvas = nullptr; ///< the nearest one above
    const Canvas* root = nullptr;
    Brush brush;
    bool interactable = true;

    /// Goes on to an element that lies in this one.
    void Enter(Rect& element);
    /// From the element's own rectangle to what lies in it. False if nothing of that can be seen.
    bool GoInside();
};

/// Calls `visit` for every active element of the canvases on the screen (or in the world), parents first and
/// in the order of the tree. Returns false from a visit to leave out what lies below.
void ForEachElement(bool inWorld, const std::function<bool(const SeenElement&)>& visit);

} // namespace engine::ui
