#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "engine/ui/touch.h"

namespace engine::input {

/// Hears of swipes anywhere on the screen while it is switched on. A swipe is told once, when the finger is
/// lifted, with the whole way from where it began.
class Swipe : public Component {
public:
    Event<glm::vec2> OnSwipe;

    /// The shortest way that counts.
    static constexpr float UsualDistance = 40;
    float leastDistance = UsualDistance;

    /// A finger that has gone so far was lifted in this frame: what it ends on wasn't tapped.
    static bool EndedNow();

    static void Describe(auto& self, auto& fields) { fields("leastDistance", self.leastDistance); }

    void OnEnable() override;
    void OnDisable() override { subscriptions.Clear(); }
};

} // namespace engine::input
