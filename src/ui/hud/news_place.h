#pragma once

#include "engine/base/lock.h"
#include "engine/base/ref.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"

#include <glm/vec2.hpp>

#include <optional>

namespace ui {

/// Lets news slide in where they hide no button: beside the tower, and below whatever is offered there.
class NewsPlace : public engine::Component {
public:
    void OnCreate() override;
    void OnUpdate() override;

    /// Moves its column to where these news, which are in it, lie over no button, and keeps them clear of
    /// those that come later. False while there is no such place.
    bool MakeRoomFor(engine::Object& news);
    /// For what the player is to see there; news wait meanwhile.
    engine::Lock KeepFree() { return keptFree.Hold(); }
    bool IsKeptFree() const { return keptFree.IsHeld(); }

private:
    /// As far as it takes. Nothing if there is no place.
    std::optional<float> StepDown();
    engine::Routine Glide(float way);

    engine::LockSet keptFree;
    engine::Ref<engine::Object> shown;
    double nextLook = 0;
    glm::vec2 highest{0};
};

} // namespace ui
