#include "engine/ui/scroll_view.h"

#include "engine/animation/easing.h"
#include "engine/scene/now.h"
#include "engine/scene/world.h"

#include <algorithm>
#include <cmath>

namespace engine::ui {

void ScrollView::OnAttach()
{
    Part::OnAttach();
    Area().SetClipsContent(true);
}

void ScrollView::OnEnable()
{
    Part::OnEnable();
    velocity = {0, 0};
    Put(offset);
}

void ScrollView::ArrangeChildren(glm::vec2 size)
{
    Rect* content = Content();
    if (!content) {
        return;
    }
    const float width = horizontal ? content->WishedWidth() : size.x;
    const float fills = content->Place().grow > 0 ? size.y : 0;
    const float height = vertical ? std::max(fills, content->WishedHeight(width)) : size.y;
    content->Arrange({0, size.y - height}, {width, height});
    if (!moving) {
        // The content may have become shorter.
        Put(glm::clamp(offset, glm::vec2(0), glm::max(glm::vec2(width, height) - size, glm::vec2(0))));
    }
}

Rect* ScrollView::Content() const
{
    const auto& children = Owner().Children();
    return children.empty() ? nullptr : children.front()->rect;
}

glm::vec2 ScrollView::Furthest() const
{
    const Rect* content = Content();
    return content ? glm::max(content->Size() - Area().Size(), glm::vec2(0)) : glm::vec2(0);
}

void ScrollView::Put(glm::vec2 to)
{
    if (!horizontal) {
        to.x = 0;
    }
    if (!vertical) {
        to.y = 0;
    }
    const bool moved = to != offset;
    offset = to;
    Area().SetShift({-to.x, to.y});
    if (moved) {
        OnScroll();
    }
}

void ScrollView::Halt()
{
    moving.Stop();
    velocity = {0, 0};
}

void ScrollView::SetOffset(glm::vec2 to)
{
    Halt();
    Put(glm::clamp(to, glm::vec2(0), Furthest()));
}

glm::vec2 ScrollView::NormalizedPosition() const
{
    const glm::vec2 way = Furthest();
    return {way.x > 0 ? offset.x / way.x : 0, way.y > 0 ? 1 - offset.y / way.y : 1};
}

void ScrollView::SetNormalizedPosition(glm::vec2 to)
{
    SetOffset(Furthest() * glm::vec2(to.x, 1 - to.y));
}

glm::vec2 ScrollView::OffsetOf(const Rect& element) const
{
    const Bounds view = Area().CanvasBounds();
    const Bounds there = element.CanvasBounds();
    const glm::vec2 away{there.min.x - view.min.x, view.max.y - there.max.y};
    return glm::clamp(offset + away, glm::vec2(0), Furthest());
}

bool ScrollView::Sees(const Rect& element) const
{
    return !Area().CanvasBounds().Shared(element.CanvasBounds()).IsEmpty();
}

RoutineHandle ScrollView::ScrollTo(glm::vec2 to, double seconds)
{
    Halt();
    moving = Start([this, from = offset, to, seconds]() -> Routine {
        co_await During{seconds, [=, this](float share) { Put(from + (to - from) * ease::OutCubic(share)); }};
    });
    return moving;
}

bool ScrollView::WantsDrag(const input::Touch& touch) const
{
    const glm::vec2 way = glm::abs(touch.at - touch.start);
    return IsEnabled() && (way.x > way.y ? horizontal : vertical);
}

void ScrollView::OnDrag(input::Touch& touch)
{
    const glm::vec2 end = Furthest();
    glm::vec2 by{-touch.moved.x, touch.moved.y};
    for (int axis = 0; axis < 2; ++axis) {
        if (offset[axis] < 0 || offset[axis] > end[axis]) {
            by[axis] *= 0.4f; // beyond the ends it follows reluctantly
        }
    }
    const double frame = World::Current().Time().RealDelta();
    if (frame > 0) {
        velocity = glm::mix(velocity, by / static_cast<float>(frame), 0.5f);
    }
    lastDrag = RealNow();
    Put(offset + by);
}

void ScrollView::SetVelocity(glm::vec2 to)
{
    velocity = to;
    moving.Stop();
    moving = Start([this] { return Glide(); });
}

void ScrollView::OnEndDrag(input::Touch&)
{
    const bool rested = RealNow() - lastDrag > 0.1;
    SetVelocity(rested ? glm::vec2(0) : velocity);
}

void ScrollView::OnRelease(input::Touch&)
{
    if (!moving) {
        SetVelocity({0, 0}); // the finger may have held it beyond its ends
    }
}

Routine ScrollView::Glide()
{
    for (;;) {
        const glm::vec2 end = Furthest();
        const auto time = static_cast<float>(std::min(World::Current().Time().RealDelta(), 0.1));
        glm::vec2 to = offset;
        bool resting = true;
        for (int axis = 0; axis < 2; ++axis) {
            const float beyond = offset[axis] - std::clamp(offset[axis], 0.0f, end[axis]);
            if (beyond != 0) {
                velocity[axis] *= std::pow(0.00001f, time);
                to[axis] += velocity[axis] * time - beyond * (1 - std::exp(-14 * time));
            } else {
                velocity[axis] *= std::pow(0.05f, time);
                to[axis] += velocity[axis] * time;
            }
            if (std::abs(beyond) < 0.5f && std::abs(velocity[axis]) < 10) {
                to[axis] = offset[axis] - beyond;
                velocity[axis] = 0;
            } else {
                resting = false;
            }
        }
        Put(to);
        if (resting) {
            co_return;
        }
        co_await NextFrame;
    }
}

} // namespace engine::ui
