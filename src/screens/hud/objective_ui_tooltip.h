#pragma once

#include "ui/widgets/tooltip.h"

namespace ui {

/// Tells what the goal's bar is about. A season's floors need no words, nor does a rocket that is ready.
class ObjectiveUITooltip final : public Tooltip {
    bool CanShow() const override;
};

} // namespace ui
