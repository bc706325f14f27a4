#pragma once

#include "engine/scene/component.h"

namespace ui {

/// Which chest each of the next launches pays, five at a time.
class LaunchRewardUI : public engine::Component {
public:
    void OnEnable() override;
    void Setup(int rocketsCount) const;
};

} // namespace ui
