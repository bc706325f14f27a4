#include "engine/ui/rect.h"

#include <algorithm>

namespace engine::ui {

namespace {

/// The tops of the trees in which something changed.
std::vector<Ref<Rect>>& Unsettled()
{
    static std::vector<Ref<Rect>> roots;
    return roots;
}

Part* Arranger(const Rect& rect)
{
    for (Part* part : rect.Parts()) {
        if (part->ArrangesChildren()) {
            return part;
        }
    }
    return nullptr;
}

} // namespace

float Rect::WishedWidth() const
{
    if (wishedWidth < 0) {
        float width = place.fitWidth ? 0 : place.size.x;
        if (place.fitWidth) {
            for (const Part* part : parts) {
                width = std::max(width, part->ContentWidth());
            }
        }
        wishedWidth = std::max(width, place.minimum.x);
    }
    return wishedWidth;
}

float Rect::WishedHeight(float forWidth) const
{
    if (wishedHeight < 0 || wishedHeightFor != forWidth) {
        float height = place.fitHeight ? 0 : place.size.y;
        if (place.fitHeight) {
            for (const Part* part : parts) {
                height = std::max(height, part->ContentHeight(forWidth));
            }
        }
        wishedHeight = std::max(height, place.minimum.y);
        wishedHeightFor = forWidth;
    }
    return wishedHeight;
}

bool Rect::GivesWay() const
{
    return place.fitWidth && std::ranges::any_of(parts, [](const Part* part) { return part->GivesWay(); });
}

bool Rect::IsArranged() const
{
    const Rect* parent = Parent();
    return parent && !place.floating && Arranger(*parent);
}

void Rect::MarkAbove()
{
    // Where this is marked, everything above is too.
    Rect* rect = this;
    while (!rect->unsettledBelow) {
        rect->unsettledBelow = true;
        Rect* parent = rect->Parent();
        if (!parent) {
            Unsettled().emplace_back(rect);
            return;
        }
        rect = parent;
    }
}

void Rect::MarkMoved()
{
    unplaced = true;
    MarkAbove();
}

void Rect::MarkUnarranged()
{
    unarranged = true;
    MarkAbove();
}

void Rect::MarkResized()
{
    if (place.fitWidth || place.fitHeight) {
        Remeasure();
    }
    MarkChanged();
}

void Rect::MarkChanged()
{
    if (Owner().IsActive()) { // else when it appears
        drawn.changed = true;
        MarkChangedAbove();
    }
}

void Rect::MarkChangedAbove() const
{
    ++Changes();
    // Where this is marked and seen, everything above is marked too.
    for (Rect* above = Parent(); above && !above->drawn.changedBelow; above = above->Parent()) {
        above->drawn.changedBelow = true;
    }
}

void Rect::Remeasure()
{
    for (Rect* rect = this;;) {
        rect->wishedWidth = rect->wishedHeight = -1;
        rect->unplaced = true;
        if (!rect->IsArranged()) {
            break;
        }
        rect = rect->Parent();
        rect->unarranged = true;
        if (!rect->place.fitWidth && !rect->place.fitHeight) {
            break;
        }
    }
    MarkAbove();
}

void Rect::Settle()
{
    // One by one, since who hears of a place may ask for others and change them.
    std::vector<Ref<Rect>>& roots = Unsettled();
    while (!roots.empty()) {
        Rect* top = roots.back().Get();
        roots.pop_back();
        while (top && top->Parent()) {
            top = top->Parent(); // got a parent since
        }
        if (top && top->unsettledBelow) {
            top->PlaceIn({0, 0});
        }
    }
}

void Rect::PlaceIn(glm::vec2 parentSize)
{
    const glm::vec2 span = (place.anchorMax - place.anchorMin) * parentSize;
    glm::vec2 newSize = span + place.size;
    if (place.fitWidth && span.x == 0) {
        newSize.x = WishedWidth();
    }
    newSize.x = std::max(newSize.x, place.minimum.x);
    if (place.fitHeight && span.y == 0) {
        newSize.y = WishedHeight(newSize.x);
    }
    newSize.y = std::max(newSize.y, place.minimum.y);
    const glm::vec2 anchor = place.anchorMin * parentSize + span * place.pivot;
    Arrange(anchor + place.position - place.pivot * newSize, newSize);
}

void Rect::Arrange(glm::vec2 newCorner, glm::vec2 newSize)
{
    unplaced = false;
    const bool resized = size != newSize;
    if (resized || corner != newCorner) {
        MarkChanged();
    }
    corner = newCorner;
    size = newSize;
    if (resized || unarranged || unsettledBelow) {
        PlaceContent(resized);
    }
}

void Rect::PlaceContent(bool resized)
{
    const bool anew = resized || unarranged;
    unarranged = false;
    unsettledBelow = false;
    Part* arranger = Arranger(*this);
    if (arranger && anew) {
        arranger->ArrangeChildren(size);
    }
    for (const auto& object : Owner().Children()) {
        Rect* child = object->rect;
        if (!child) {
            continue;
        }
        if (!arranger || child->place.floating) {
            if (anew || child->unplaced || child->unsettledBelow) {
                child->PlaceIn(size);
            }
        } else if (child->unsettledBelow) {
            child->PlaceContent(false);
        }
    }
}

} // namespace engine::ui
