#pragma once

#include "boosts/roulette/boost_roulette.h"
#include "engine/ui/parts.h"
#include "ui/framework/closeable.h"

#include <vector>

namespace ui {

/// How likely each prize of the wheel is: its slices are all equally wide.
class WheelChancesUI : public OverlayedCloseableUI {
public:
    void Show(std::vector<boosts::BoostRoulette::Slice> slices);

    void Bind(engine::ui::Parts& parts);

private:
    engine::Ref<engine::Object> prizes;
};

} // namespace ui
