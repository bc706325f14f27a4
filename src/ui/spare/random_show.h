#pragma once

#include "engine/scene/component.h"

namespace ui {

/// Of the objects below it only some are shown, drawn when it is made. One may be drawn twice.
class RandomShow : public engine::Component {
public:
    int max = 1;

    static void Describe(auto& self, auto& fields) { fields("max", self.max); }

    void OnCreate() override;
};

} // namespace ui
