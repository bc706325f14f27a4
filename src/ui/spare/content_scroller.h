#pragma once

#include "engine/animation/easing.h"
#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/ui/rect.h"

#include <glm/vec2.hpp>

#include <vector>

namespace ui {

/// Moves an element between fixed places.
class UIContentScroller : public engine::Component {
public:
    engine::Ref<engine::ui::Rect> content;
    std::vector<glm::vec2> positions;
    engine::Easing tweenCurve = engine::ease::OutQuad;
    float speed = 1; // ways a second
    bool ignoreX = false;
    bool ignoreY = false;

    engine::Event<> OnTweenComplete;

    int CurrentPosition() const { return current; }
    int PositionCount() const { return static_cast<int>(positions.size()); }

    /// At once where nobody sees it.
    void TweenTo(int position);
    void SnapTo(int position);
    // False at the last place, and at the first
    bool TweenToNext();
    bool TweenToPrevious();

    void OnDisable() override;

private:
    glm::vec2 PlaceOf(int position) const;
    void Stop();
    engine::Routine Move(glm::vec2 target);

    engine::RoutineHandle moving;
    int current = 0;
};

/// A button that shows how far it can go, and comes back.
class SimpleTween : public UIContentScroller {
public:
    glm::vec2 offset{0};

    void TweenTransition();

    void OnCreate() override;
    void OnEnable() override { positions.clear(); } // it may stand elsewhere now

private:
    engine::Routine GoAndReturn();

    engine::RoutineHandle transition;
};

} // namespace ui
