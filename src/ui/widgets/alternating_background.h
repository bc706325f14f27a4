#pragma once

#include "engine/scene/component.h"

namespace ui {

/// Darkens every second row of the list below it.
class AlternatingBackground : public engine::Component {
public:
    void UpdateBackgrounds();

    void OnEnable() override { UpdateBackgrounds(); }
    void OnChildrenChange() override { UpdateBackgrounds(); }
};

} // namespace ui
