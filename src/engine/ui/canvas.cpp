/*
 * Relates the canvas to the picture and the world, and walks the trees of elements in drawing
 * order. Enabled canvases stand in one shared list, from which ForEachElement takes the roots. The
 * walk hands a SeenElement down the tree: Enter adds what an element brings, the visitor is asked,
 * and GoInside then prepares clip and shift for the children.
 */
#include "engine/ui/canvas.h"

#include "engine/render/camera.h"
#include "engine/ui/safe_area.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>

namespace engine::ui {

glm::vec2 PictureSize()
{
    const float aspect = Camera::Aspect();
    // At an aspect of 0.75 the width grows to 1440 and the height stays 1920; at 0.5 the height
    // grows to 2160 and the width stays 1080.
    return {std::max(ScreenSize.x, ScreenSize.y * aspect), std::max(ScreenSize.y, ScreenSize.x / aspect)};
}

glm::vec2 ToPicture(glm::vec2 onCanvas)
{
    return (onCanvas - ScreenSize * 0.5f) / PictureSize() + 0.5f;
}

glm::vec2 FromPicture(glm::vec2 inPicture)
{
    return (inPicture - 0.5f) * PictureSize() + ScreenSize * 0.5f;
}

Bounds PictureBounds()
{
    return {FromPicture({0, 0}), FromPicture({1, 1})};
}

namespace {

std::vector<Canvas*>& Canvases()
{
    static std::vector<Canvas*> all;
    return all;
}

void Visit(SeenElement seen, const std::function<bool(const SeenElement&)>& visit)
{
    const Object& object = seen.rect->Owner();
    if (!visit(seen) || !seen.GoInside()) {
        return;
    }
    for (const auto& child : object.Children()) {
        if (child->rect && child->IsActive()) {
            // A fresh copy per child, so that what one takes on doesn't reach its siblings.
            SeenElement inner = seen;
            inner.Enter(*child->rect);
            Visit(inner, visit);
        }
    }
}

} // namespace

void Canvas::OnAttach()
{
    Part::OnAttach();
    Area().MarkCanvas();
    if (!Area().Parent()) {
        Placement place = Area().Place();
        place.pivot = {0, 0};
        place.size = ScreenSize;
        place.fitWidth = place.fitHeight = false;
        Area().SetPlace(place);
    }
}

void Canvas::FitPicture()
{
    const Placement& place = Area().Place();
    // A root canvas of another width keeps the size it was given, as do boards in the world and
    // canvases inside others.
    if (!Area().Parent() && !IsInWorld() && place.size.x == ScreenSize.x) {
        const Bounds safe = SafeArea();
        Area().SetSize({ScreenSize.x, safe.Size().y});
        Area().SetPosition({0, safe.min.y});
    }
}

void Canvas::OnEnable()
{
    Part::OnEnable();
    Canvases().push_back(this);
    FitPicture();
}

void Canvas::OnDisable()
{
    Part::OnDisable();
    std::erase(Canvases(), this);
    // Counted by hand, so that a canvas going away is noticed as a change too.
    ++Rect::Changes();
}

void Canvas::SetOrder(int to)
{
    order = to;
    MarkChanged();
}

glm::mat4 Canvas::ToWorld() const
{
    // Needs a canvas in the world, as unitsPerMetre is the divisor. At 100, a canvas 200 units
    // wide reaches from -1 to 1 around its object.
    const glm::mat4 scaled = glm::scale(Owner().WorldMatrix(), glm::vec3(1 / unitsPerMetre));
    return glm::translate(scaled, glm::vec3(-Area().Size() * 0.5f, 0));
}

const std::vector<Canvas*>& Canvas::All()
{
    return Canvases();
}

bool IsDrawnAbove(const Object& upper, const Object& lower)
{
    struct Way {
        int order = 0;
        std::vector<const Object*> fromRoot;
    };
    const auto wayTo = [](const Object& element) {
        Way way;
        const Canvas* canvas = nullptr;
        for (const Object* at = &element; at; at = at->Parent()) {
            // Going upwards, the first canvas found is the nearest, and it is kept.
            canvas = canvas ? canvas : at->Get<Canvas>();
            way.fromRoot.insert(way.fromRoot.begin(), at);
        }
        way.order = canvas ? canvas->Order() : 0;
        return way;
    };
    const Way a = wayTo(upper);
    const Way b = wayTo(lower);
    if (a.order != b.order) {
        return a.order > b.order;
    }
    const auto [inA, inB] = std::ranges::mismatch(a.fromRoot, b.fromRoot);
    if (inA == a.fromRoot.end() || inB == b.fromRoot.end()) {
        // If both ways end together, the two are the same element, which doesn't lie above itself.
        return inB == b.fromRoot.end() && inA != a.fromRoot.end(); // children lie on their parents
    }
    // Ways that differ from the first step belong to separate trees, whose sibling numbers can't
    // be compared.
    return inA != a.fromRoot.begin() && (*inA)->SiblingIndex() > (*inB)->SiblingIndex();
}

// Alpha and light multiply on the way down, so 0.5 within 0.5 gives 0.25. Grey and a lost
// interactability stick, while ink is replaced by the nearest element that has its own.
void SeenElement::Enter(Rect& element)
{
    rect = &element;
    brush.toCanvas = brush.toCanvas * element.ToParent();
    brush.alpha *= element.Alpha();
    brush.light *= element.Light();
    brush.grey = brush.grey || element.IsGrey();
    if (const auto& ink = element.Ink()) {
        brush.ink = *ink;
    }
    interactable = interactable && element.IsInteractable() && !element.locks.IsHeld();
    if (element.HasCanvas() && !(canvas && canvas->IsInWorld())) { // a board is drawn as one
        canvas = element.Owner().Get<Canvas>();
    }
}

bool SeenElement::GoInside()
{
    if (rect->ClipsContent()) {
        const glm::vec2 a = brush.toCanvas * glm::vec2(0);
        const glm::vec2 b = brush.toCanvas * rect->SettledSize();
        brush.clip = brush.clip.Shared({glm::min(a, b), glm::max(a, b)});
        if (brush.clip.IsEmpty()) {
            return false;
        }
    }
    // Comes after the clip, since the shift moves the content and not the rectangle that masks it.
    brush.toCanvas = brush.toCanvas.Moved(rect->Shift());
    return true;
}

void ForEachElement(bool inWorld, const std::function<bool(const SeenElement&)>& visit)
{
    Rect::Settle();
    for (const Canvas* canvas : Canvases()) {
        // Canvases inside others are reached through their root; starting from them as well would
        // visit them twice.
        if (!canvas->Area().Parent() && canvas->IsInWorld() == inWorld) {
            SeenElement seen;
            seen.root = canvas;
            seen.Enter(canvas->Area());
            Visit(seen, visit);
        }
    }
}

} // namespace engine::ui
