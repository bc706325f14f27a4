#include "ui/spare/content_scroller.h"

#include "engine/ui/button.h"
#include "engine/ui/registry.h"

namespace ui {

REGISTER_COMPONENT(UIContentScroller);
REGISTER_COMPONENT(SimpleTween);

glm::vec2 UIContentScroller::PlaceOf(int position) const
{
    const glm::vec2 place = positions.at(static_cast<std::size_t>(position));
    const glm::vec2 now = content->Place().position;
    return {ignoreX ? now.x : place.x, ignoreY ? now.y : place.y};
}

void UIContentScroller::Stop()
{
    if (moving.IsRunning()) {
        moving.Stop();
        OnTweenComplete();
    }
}

void UIContentScroller::SnapTo(int position)
{
    Stop();
    content->SetPosition(PlaceOf(position));
    current = position;
}

void UIContentScroller::TweenTo(int position)
{
    if (!IsRunning()) {
        SnapTo(position);
        return;
    }
    Stop();
    current = position;
    moving = Start(Move(PlaceOf(position)));
}

bool UIContentScroller::TweenToNext()
{
    const bool isThere = current + 1 < PositionCount();
    if (isThere) {
        TweenTo(current + 1);
    }
    return isThere;
}

bool UIContentScroller::TweenToPrevious()
{
    const bool isThere = current > 0;
    if (isThere) {
        TweenTo(current - 1);
    }
    return isThere;
}

engine::Routine UIContentScroller::Move(glm::vec2 target)
{
    const glm::vec2 start = content->Place().position;
    co_await engine::During{1.0 / speed, [=, this](float share) {
                                content->SetPosition(start + (target - start) * tweenCurve(share));
                            }};
    OnTweenComplete();
}

void UIContentScroller::OnDisable()
{
    moving.Stop();
    if (content && !positions.empty()) {
        content->SetPosition(PlaceOf(0));
        current = 0;
    }
}

void SimpleTween::OnCreate()
{
    Owner().Get<engine::ui::Button>()->OnClick.Always([this] { TweenTransition(); });
}

void SimpleTween::TweenTransition()
{
    if (positions.empty()) {
        content = Owner().rect;
        const glm::vec2 home = content->Place().position;
        positions = {home, home + offset};
    }
    SnapTo(0);
    transition.Stop();
    transition = Start(GoAndReturn());
}

engine::Routine SimpleTween::GoAndReturn()
{
    TweenTo(1);
    co_await engine::Seconds{1};
    TweenTo(0);
}

} // namespace ui
