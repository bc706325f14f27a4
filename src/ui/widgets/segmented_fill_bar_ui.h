#pragma once

#include "engine/scene/component.h"

namespace ui {

/// A bar of steps: the boxes below it light up one after the other.
class SegmentedFillBarUI : public engine::Component {
public:
    void UpdateFillBar(float ratio);
};

} // namespace ui
