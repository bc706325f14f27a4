#include "foundation/spare/animator_extensions.h"

#include "engine/base/log.h"
#include "engine/scene/object.h"

namespace foundation {

float GetClipDuration(const engine::Animator& animator, int layer)
{
    if (animator.CurrentState(layer).empty()) {
        engine::Log::Error("Animator is not playing! {}", animator.Owner().Name());
    }
    return animator.CurrentLength(layer);
}

engine::Routine PlayAndWait(engine::Ref<engine::Animator> animator, std::string stateName, int layer,
                            float normalizedTime)
{
    animator->SetEnabled(true);
    animator->PlayFrom(stateName, normalizedTime, layer);
    co_await engine::Seconds{GetClipDuration(*animator, layer)};
    co_await engine::NextFrame; // the last pose is seen before anything follows
}

engine::Routine PlayAndDisable(engine::Ref<engine::Animator> animator, std::string stateName, int layer,
                               float normalizedTime)
{
    co_await PlayAndWait(animator, std::move(stateName), layer, normalizedTime);
    if (animator) {
        animator->SetEnabled(false);
    }
}

void ResetToFirstFrame(engine::Animator& animator, std::string_view stateName)
{
    animator.SetEnabled(true);
    animator.PlayFrom(stateName.empty() ? animator.CurrentState() : stateName, 0);
    animator.SetEnabled(false);
}

} // namespace foundation
