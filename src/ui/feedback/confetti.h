#pragma once

#include "engine/ui/rect.h"

namespace ui {

/// Fires confetti from both sides of its element, each time it is switched on or when it is told to.
class Confetti : public engine::ui::Part {
public:
    bool playsAtOnce = true;

    static void Describe(auto& self, auto& fields) { fields("plays", self.playsAtOnce); }

    void Play();

    void OnEnable() override;
    void OnPresent() override;
    void Draw(engine::ui::Painter& painter) const override;

private:
    double start = -1;
};

} // namespace ui
