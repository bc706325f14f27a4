#pragma once

#include "economy/player/reward.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

namespace ui {

/// What a mission pays: a picture and how much of it.
class RewardTag : public engine::Component {
public:
    void Show(const economy::Reward& reward);

    void Bind(engine::ui::Parts& parts);

private:
    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Text> amount;
};

} // namespace ui
