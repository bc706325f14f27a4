#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "ui/framework/closeable.h"

namespace progression {
struct Achievement;
}

namespace ui {

/// All achievements, with how far the player is. Secret ones show up once they are reached.
class AchievementsUI : public OverlayedCloseableUI {
public:
    void Bind(engine::ui::Parts& parts);

private:
    void Appear() override;
    void ShowRow(const progression::Achievement& achievement, bool isReached);

    engine::Ref<engine::ui::Text> count;
    engine::Ref<engine::Object> list;
};

} // namespace ui
