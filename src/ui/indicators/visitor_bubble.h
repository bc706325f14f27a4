#pragma once

#include "boosts/actors/actor.h"
#include "engine/scene/component.h"

#include <string>

namespace ui {

/// Hops over a visitor's head and shows what he is good for. A tap on it is a tap on him.
class VisitorBubble : public engine::Component {
public:
    /// In the hangar, so high over his feet.
    static VisitorBubble& Make(boosts::Actor& visitor, const std::string& picture, float height);

    void OnUpdate() override;
    void OnPresent() override;

private:
    engine::Ref<boosts::Actor> visitor;
};

} // namespace ui
