#pragma once

#include "engine/scene/component.h"

namespace ui {

/// The chests of five launches in a row; the present one is ticked off and the next one lights up.
class EndGameRewardSequenceUI : public engine::Component {
public:
    static constexpr int Length = 5;

    /// With the number of launches before this one. Without a next one, the present chest only lights up.
    void Setup(int rocketsLaunched, bool hasNext);
    engine::Routine Animate();

    /// The first launch of the five that hold this one.
    static int WindowStart(int rocketsLaunched);

private:
    enum class Step { Completed, Current, Next };
    void Show(int position, Step step);

    int launched = 0;
    int start = 0;
    bool hasNext = true;
};

} // namespace ui
