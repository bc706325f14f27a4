#pragma once

#include "screens/upgrade/work_area_info_element.h"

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
    engine::Ref<WorkAreaInfoElement> productionPerSecond;
    engine::Ref<WorkAreaInfoElement> workLoad;
    engine::Ref<WorkAreaInfoElement> workCycle;
};

} // namespace ui
