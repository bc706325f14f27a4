#include "ui/transitions/ui_transition.h"

#include "engine/animation/easing.h"
#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/registry.h"

#include <exception>
#include <utility>

namespace ui {

REGISTER_COMPONENT(UITransition);

namespace {

UITransition* currentTransition = nullptr;
constexpr double HalfTime = 0.2;

} // namespace

UITransition* UITransition::Current()
{
    return currentTransition;
}

void UITransition::OnCreate()
{
    currentTransition = this;
}

void UITransition::OnDestroy()
{
    currentTransition = nullptr;
}

void UITransition::OnDisable()
{
    cover->SetActive(false);
}

void UITransition::Place(float x)
{
    cover->rect->SetPosition({x * 1.2f * engine::ui::ScreenSize.x, 0});
}

bool UITransition::Transition(bool movingRight, std::function<void()> midTransition)
{
    if (TransitionInProgress() || !IsRunning()) {
        return false;
    }
    sliding = Start(Slide(movingRight ? -1.0f : 1.0f, std::move(midTransition)));
    return true;
}

engine::Routine UITransition::Slide(float from, std::function<void()> midTransition)
{
    Place(from);
    cover->SetActive(true);
    co_await engine::During{HalfTime,
                            [&](float share) { Place(from * (1 - engine::ease::OutCubic(share))); }};
    try {
        midTransition();
    } catch (const std::exception& error) {
        engine::Log::Error("Failed behind the cover: {}", error.what()); // which must go away all the same
    }
    co_await engine::During{HalfTime, [&](float share) { Place(-from * engine::ease::InCubic(share)); }};
    cover->SetActive(false);
}

} // namespace ui
