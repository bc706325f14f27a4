#pragma once

#include "engine/scene/component.h"

namespace ui {

/// Says what a boost would make of those that run, for as long as they run. Without any it isn't there.
class BoostGainText : public engine::Component {
public:
    /// 0 for no boost.
    void Show(float itsMultiplier);
    void OnCreate() override;

private:
    void Refresh() const;

    float multiplier = 0;
};

} // namespace ui
