#include "engine/ui/rect.h"

#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine::ui {

template <typename T>
void Rect::Change(T& field, const T& to)
{
    if (field != to) {
        field = to;
        MarkChanged();
    }
}

Rect& Rect::Create(std::string name, Object* parent, bool active)
{
    Object& object = Object::Create(std::move(name), parent, active);
    return object.Add<Rect>();
}

Rect::~Rect()
{
    if (Owner().rect == this) {
        Owner().rect = nullptr;
    }
}

void Rect::OnAttach()
{
    Owner().rect = this;
    Remeasure();
}

void Rect::OnEnable()
{
    unarranged = true;
    Remeasure();
    MarkChanged();
}

void Rect::OnDisable()
{
    if (Owner().Parent() && Owner().Parent()->IsActive()) {
        Remeasure();
        MarkChangedAbove();
    }
}

void Rect::OnChildrenChange()
{
    unarranged = true;
    Remeasure();
    MarkChanged();
}

Rect* Rect::Parent() const
{
    const Object* parent = Owner().Parent();
    return parent ? parent->rect : nullptr;
}

void Rect::SetPlace(const Placement& to)
{
    place = to;
    Remeasure();
}

void Rect::SetAnchors(glm::vec2 min, glm::vec2 max)
{
    place.anchorMin = min;
    place.anchorMax = max;
    MarkMoved();
}

void Rect::SetPivot(glm::vec2 to)
{
    if (place.pivot != to) {
        place.pivot = to;
        MarkMoved();
    }
}

void Rect::SetPosition(glm::vec2 to)
{
    if (place.position != to) {
        place.position = to;
        MarkMoved();
    }
}

void Rect::SetSize(glm::vec2 to)
{
    if (place.size != to) {
        place.size = to;
        Remeasure();
    }
}

void Rect::Stretch(float left, float right, float top, float bottom)
{
    place.anchorMin = {0, 0};
    place.anchorMax = {1, 1};
    place.size = {-left - right, -top - bottom};
    place.position = glm::vec2(left, bottom) + place.pivot * place.size;
    Remeasure();
}

void Rect::SetScale(glm::vec2 to)
{
    Change(scale, to);
}

void Rect::SetAngle(float degrees)
{
    Change(angle, degrees);
}

void Rect::SetOrigin(glm::vec2 to)
{
    Change(origin, to);
}

void Rect::SetLift(float by)
{
    Change(lift, by);
}

void Rect::SetShift(glm::vec2 by)
{
    Change(shift, by);
}

void Rect::SetAlpha(float to)
{
    Change(alpha, to);
}

void Rect::SetInteractable(bool to)
{
    interactable = to;
}

void Rect::SetLight(float to)
{
    Change(light, to);
}

bool Rect::IsInteractableHere() const
{
    for (const Rect* rect = this; rect; rect = rect->Parent()) {
        if (!rect->interactable || rect->locks.IsHeld()) {
            return false;
        }
    }
    return true;
}

void Rect::SetGrey(bool to)
{
    Change(grey, to);
}

void Rect::SetInk(const std::optional<Colour>& to)
{
    Change(ink, to);
}

void Rect::SetClipsContent(bool to)
{
    Change(clips, to);
}

glm::vec2 Rect::Size() const
{
    Settle();
    return size;
}

glm::vec2 Rect::Corner() const
{
    Settle();
    return corner;
}

Affine Rect::ToParent() const
{
    const glm::vec2 about = origin * size;
    const glm::vec2 base = corner + about + glm::vec2(0, lift);
    if (angle == 0) {
        return {{{scale.x, 0}, {0, scale.y}}, base - scale * about};
    }
    const float radians = glm::radians(angle);
    const glm::vec2 right{glm::cos(radians), glm::sin(radians)};
    const glm::mat2 turn{right * scale.x, glm::vec2(-right.y, right.x) * scale.y};
    return {turn, base - turn * about};
}

Affine Rect::ToCanvas() const
{
    Settle();
    Affine all = ToParent();
    for (const Rect* above = Parent(); above; above = above->Parent()) {
        all = above->ToParent().Moved(above->shift) * all;
    }
    return all;
}

std::array<glm::vec2, 4> Rect::CanvasCorners() const
{
    const Affine here = ToCanvas();
    return {here * glm::vec2(0), here * glm::vec2(0, size.y), here * size, here * glm::vec2(size.x, 0)};
}

Bounds Rect::CanvasBounds() const
{
    const Affine here = ToCanvas();
    return here * Bounds{{0, 0}, size};
}

glm::vec2 Rect::CanvasPosition() const
{
    return ToCanvas() * (place.pivot * size);
}

void Rect::SetCanvasPosition(glm::vec2 to)
{
    const Rect* above = Parent();
    if (above) {
        const Affine parent = above->ToCanvas().Moved(above->shift);
        if (!parent.IsInvertible()) {
            return; // shrunk to nothing: there is no place to find
        }
        to = parent.Inverse() * to;
    }
    Settle();
    const glm::vec2 way = to - ToParent() * (place.pivot * size);
    constexpr float rounding = 0.005f; // would move it to and fro in every frame
    if (std::max(std::abs(way.x), std::abs(way.y)) > rounding) {
        SetPosition(place.position + way);
    }
}

std::uint64_t& Rect::Changes()
{
    static std::uint64_t changes = 0;
    return changes;
}

void Part::OnAttach()
{
    Rect* own = Owner().rect;
    rect = own ? own : &Owner().Add<Rect>();
    rect->Add(*this);
    rect->MarkResized();
}

} // namespace engine::ui
