#pragma once

#include "engine/base/colour.h"
#include "engine/base/lock.h"
#include "engine/scene/object.h"
#include "engine/ui/affine.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace engine::ui {

class Part;

/// Where an element lies in its parent and how large it is. Units of the canvas, y upwards.
struct Placement {
    /// The part of the parent's rectangle that the element holds on to, in shares of its width and height.
    /// Two equal anchors are a point; apart from each other they stretch the element with its parent.
    glm::vec2 anchorMin{0.5f};
    glm::vec2 anchorMax{0.5f};
    /// The point of the element that `position` speaks of; it keeps its place when the size changes.
    glm::vec2 pivot{0.5f};
    /// From the anchors' own point (by the pivot's share between them) to the pivot.
    glm::vec2 position{0};
    /// The size; where the anchors stretch, what is added to their distance.
    glm::vec2 size{0};
    /// Takes the width or height that the content wishes for, instead of `size`.
    bool fitWidth = false;
    bool fitHeight = false;
    glm::vec2 minimum{0};
    /// In a row or column: the share of the free space that it takes. Its own size is then the least it gets.
    float grow = 0;
    /// Stands where its anchors say, though its parent arranges its children.
    bool floating = false;
};

/// The rectangle of an element of the interface. Every element has one: it holds the place, the look shared
/// by everything below it, and the element's parts.
///
/// Sizes and places are worked out when somebody asks for them, and only where something changed.
class Rect final : public Component {
public:
    /// A new element below another one, or the root of a canvas.
    static Rect& Create(std::string name, Object* parent = nullptr, bool active = true);

    ~Rect() override;
    void OnAttach() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnChildrenChange() override;

    const Placement& Place() const { return place; }
    void SetPlace(const Placement& to);
    void SetAnchors(glm::vec2 min, glm::vec2 max);
    void SetAnchor(glm::vec2 point) { SetAnchors(point, point); }
    void SetPivot(glm::vec2 to);
    void SetPosition(glm::vec2 to);
    /// As the placement's size: where the anchors stretch, what is added to their distance.
    void SetSize(glm::vec2 to);
    void SetWidth(float to) { SetSize({to, place.size.y}); }
    void SetHeight(float to) { SetSize({place.size.x, to}); }
    /// Keeps the element's edges at these distances inside its parent's.
    void Stretch(float left = 0, float right = 0, float top = 0, float bottom = 0);

    /// Scale and rotation (degrees, counter-clockwise) turn about `Origin`, a share of the size.
    glm::vec2 Scale() const { return scale; }
    float Angle() const { return angle; }
    glm::vec2 Origin() const { return origin; }
    void SetScale(glm::vec2 to);
    void SetScale(float to) { SetScale(glm::vec2(to)); }
    void SetAngle(float degrees);
    void SetOrigin(glm::vec2 to);
    /// Shows it this much above its place.
    float Lift() const { return lift; }
    void SetLift(float by);
    /// Moves everything inside the element, without arranging it anew.
    void SetShift(glm::vec2 by);
    glm::vec2 Shift() const { return shift; }

    // What holds for everything below as well
    float Alpha() const { return alpha; }
    void SetAlpha(float to);
    /// Below 1 its colours sink into the night. Unlike with alpha, nothing shines through.
    float Light() const { return light; }
    void SetLight(float to);
    bool IsInteractable() const { return interactable; }
    void SetInteractable(bool to);
    /// Held by who needs the element and everything below left alone, whatever its own state becomes.
    LockSet locks;
    /// Interactable and not locked, and so is everything above.
    bool IsInteractableHere() const;
    /// Pictures lose their colours.
    bool IsGrey() const { return grey; }
    void SetGrey(bool to);
    /// The colour of borders and of the outlines of texts.
    const std::optional<Colour>& Ink() const { return ink; }
    void SetInk(const std::optional<Colour>& to);
    /// What reaches beyond the rectangle isn't drawn and can't be touched.
    bool ClipsContent() const { return clips; }
    void SetClipsContent(bool to);

    // Results, up to date at every call
    glm::vec2 Size() const;
    /// The lower left corner in the parent's rectangle.
    glm::vec2 Corner() const;
    /// From this rectangle (its lower left corner is 0, 0) to the canvas.
    Affine ToCanvas() const;
    /// Upright on the canvas, also for turned elements.
    Bounds CanvasBounds() const;
    /// Lower left, upper left, upper right, lower right.
    std::array<glm::vec2, 4> CanvasCorners() const;
    /// Where the pivot lies on the canvas.
    glm::vec2 CanvasPosition() const;
    /// Puts the pivot there.
    void SetCanvasPosition(glm::vec2 to);
    /// Without its parent's help: by its own size or its content's wishes.
    float WishedWidth() const;
    float WishedHeight(float forWidth) const;

    bool GivesWay() const;

    Rect* Parent() const;
    const std::vector<Part*>& Parts() const { return parts; }

    // For parts
    bool HasCanvas() const { return hasCanvas; }
    void MarkCanvas() { hasCanvas = true; }
    void Add(Part& part) { parts.push_back(&part); }
    void Forget(Part& part) { std::erase(parts, &part); }
    /// The content looks different, and may wish for another size.
    void MarkResized();
    /// The children are to be arranged anew, though the size stays.
    void MarkUnarranged();
    /// Called by the part that arranges the children.
    void Arrange(glm::vec2 newCorner, glm::vec2 newSize);
    /// Turned and scaled, from this rectangle to its parent's. Needs a settled tree.
    Affine ToParent() const;
    glm::vec2 SettledSize() const { return size; }

    /// This element, and with it everything below, looks different.
    void MarkChanged();
    /// How it was drawn last. Kept by the Overlay, which draws only what has changed anew.
    struct Drawn {
        bool changed = true;
        bool changedBelow = true;
        bool holdsCanvas = false;
        /// Left out, since all of it lay beyond what can be seen.
        bool unseen = false;
        /// Its shapes and those of everything below, counted from the parent's first one.
        std::uint32_t first = 0;
        std::uint32_t count = 0;
        /// What they cover at the most, in this rectangle.
        Bounds reach;
    };
    Drawn drawn;

    /// Works out everything that changed.
    static void Settle();
    /// Goes up with everything that looks different on the screen, once the sizes are worked out.
    static std::uint64_t& Changes();

private:
    /// Changes what is seen, not where it lies. What stays the same costs nothing.
    template <typename T>
    void Change(T& field, const T& to);
    void MarkChangedAbove() const;
    void MarkMoved();
    void Remeasure();
    void MarkAbove();
    void PlaceIn(glm::vec2 parentSize);
    void PlaceContent(bool resized);
    bool IsArranged() const;

    Placement place;
    glm::vec2 scale{1};
    glm::vec2 origin{0.5f};
    glm::vec2 shift{0};
    float angle = 0;
    float lift = 0;
    float alpha = 1;
    float light = 1;
    bool interactable = true;
    bool grey = false;
    bool clips = false;
    bool hasCanvas = false;
    std::optional<Colour> ink;

    std::vector<Part*> parts;
    glm::vec2 corner{0};
    glm::vec2 size{0};
    mutable float wishedWidth = -1; // below 0: not known
    mutable float wishedHeight = -1;
    mutable float wishedHeightFor = 0;
    bool unplaced = true;
    bool unarranged = true;
    bool unsettledBelow = false;
};

/// A component that draws, measures or arranges an element.
class Part : public Component {
public:
    ~Part() override
    {
        if (rect) {
            rect->Forget(*this);
        }
    }
    void OnAttach() override;
    void OnEnable() override { MarkChanged(); }
    void OnDisable() override { MarkChanged(); }

    Rect& Area() const { return *rect; }

    virtual float ContentWidth() const { return 0; }
    virtual float ContentHeight([[maybe_unused]] float forWidth) const { return 0; }
    /// Gets along with less than the width it wishes for.
    virtual bool GivesWay() const { return false; }
    virtual bool ArrangesChildren() const { return false; }
    virtual void ArrangeChildren([[maybe_unused]] glm::vec2 size) {}
    virtual void Draw([[maybe_unused]] class Painter& painter) const {}
    /// Fingers stop here and don't reach what lies behind.
    virtual bool CatchesTouch() const { return false; }

protected:
    /// Something looks different, in the same place.
    void MarkChanged() const { Area().MarkChanged(); }

private:
    Ref<Rect> rect;
};

} // namespace engine::ui
