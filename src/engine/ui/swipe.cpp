#include "engine/ui/swipe.h"

#include <glm/geometric.hpp>

#include <algorithm>

namespace engine::input {

namespace {

bool IsSwipe(const Touch& touch, float leastDistance)
{
    return touch.phase == Phase::Ended && glm::length(touch.at - touch.start) >= leastDistance;
}

} // namespace

void Swipe::OnEnable()
{
    subscriptions += Touches::Get().OnEnd.Subscribe([this](const Touch& touch) {
        if (IsSwipe(touch, leastDistance)) {
            OnSwipe(touch.at - touch.start);
        }
    });
}

bool Swipe::EndedNow()
{
    return std::ranges::any_of(Touches::Get().All(),
                               [](const Touch& touch) { return IsSwipe(touch, UsualDistance); });
}

} // namespace engine::input
