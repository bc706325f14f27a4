#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/component.h"

#include <functional>
#include <utility>

namespace foundation {

/// Hosts routines that belong to no component of their own; they end with its object.
class CoroutineRunner final : public engine::Component {
public:
    /// The one that lives as long as the game.
    static CoroutineRunner& Instance();

    engine::RoutineHandle StartCoroutine(engine::Routine routine) { return Start(std::move(routine)); }
    engine::RoutineHandle StartCoroutine(std::function<engine::Routine()> routine)
    {
        return Start(std::move(routine));
    }
    static void StopCoroutine(engine::RoutineHandle handle) { handle.Stop(); }
    void StopAllCoroutines();

    template <class Wait>
    static void DelayCall(Wait wait, std::function<void()> action);
    static void DelayCallByFrames(int frameCount, std::function<void()> action);
};

namespace detail {
template <class Wait>
engine::Routine CallAfter(Wait wait, std::function<void()> action)
{
    co_await std::move(wait);
    action();
}
engine::Routine CallAfterFrames(int frameCount, std::function<void()> action);
} // namespace detail

// Calls the action once the wait is over, unless the component's object is switched off or destroyed before.

template <class Wait>
void DelayCall(const engine::Component& component, Wait wait, std::function<void()> action)
{
    if constexpr (std::is_arithmetic_v<Wait>) {
        component.Start(detail::CallAfter(engine::Seconds{static_cast<double>(wait)}, std::move(action)));
    } else {
        component.Start(detail::CallAfter(std::move(wait), std::move(action)));
    }
}
/// In the next frame.
inline void DelayCall(const engine::Component& component, std::function<void()> action)
{
    DelayCall(component, engine::NextFrame, std::move(action));
}
/// With 0 frames it calls the action at once.
inline void DelayCallByFrames(const engine::Component& component, int frameCount,
                              std::function<void()> action)
{
    component.Start(detail::CallAfterFrames(frameCount, std::move(action)));
}

template <class Wait>
void CoroutineRunner::DelayCall(Wait wait, std::function<void()> action)
{
    foundation::DelayCall(Instance(), std::move(wait), std::move(action));
}
inline void CoroutineRunner::DelayCallByFrames(int frameCount, std::function<void()> action)
{
    foundation::DelayCallByFrames(Instance(), frameCount, std::move(action));
}

} // namespace foundation
