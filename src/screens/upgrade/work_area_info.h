#pragma once

#include "ui/widgets/statistic.h"

namespace production {
class BaseWorkArea;
}

namespace ui {

/// What a work area achieves, and what some more levels would add.
class WorkAreaInfo : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void Setup(const production::BaseWorkArea& area, int levels);
    /// Levels have been bought: what they have made better shows it.
    void Celebrate() const;

private:
    engine::Ref<Statistic> productionPerSecond;
    engine::Ref<Statistic> workLoad;
    engine::Ref<Statistic> workCycle;
};

} // namespace ui
