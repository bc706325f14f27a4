#include "engine/input/swipe.h"

#include <glm/geometric.hpp>

namespace engine::input {

void Swipe::OnEnable()
{
    subscriptions += Touches::Get().OnEnd.Subscribe([this](const Touch& touch) {
        const glm::vec2 way = touch.at - touch.start;
        if (touch.phase == Phase::Ended && glm::length(way) >= leastDistance) {
            OnSwipe(way);
        }
    });
}

} // namespace engine::input
