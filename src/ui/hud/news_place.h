#pragma once

#include "engine/scene/component.h"

#include <glm/vec2.hpp>

namespace ui {

/// Lets news slide in where they hide no button: beside the tower, and below whatever is offered there.
class NewsPlace : public engine::Component {
public:
    void OnCreate() override;

    /// Moves its column to where these news, which are in it, lie over no button. False while there is no
    /// such place.
    bool MakeRoomFor(engine::Object& news);

private:
    glm::vec2 highest{0};
};

} // namespace ui
