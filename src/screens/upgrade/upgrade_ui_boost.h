#pragma once

#include "engine/ui/bar.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

namespace ui {

/// The way to the next milestone of a work area, with what waits there.
class UpgradeUIBoost : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);

    struct Milestones {
        int level;
        int levelAfterPurchase;
        int previous;
        int next;
        bool isMaxLevel;
        int extraWorkers;
        int hardCurrency;
    };
    void Setup(const Milestones& milestones);
    const engine::ui::Rect& Reward() const { return icon->Area(); }

private:
    int nextShown = 0;
    engine::Ref<engine::ui::Bar> bar;
    engine::Ref<engine::ui::Text> nextLevel;
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> bonus;
};

} // namespace ui
