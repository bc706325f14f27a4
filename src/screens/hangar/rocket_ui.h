#pragma once

#include "engine/scene/component.h"
#include "screens/hangar/payload_resources_indicator_ui.h"
#include "screens/hangar/work_area_ui.h"
#include "ui/worlds/worlds.h"

#include <vector>

namespace production {
class Mission;
}

namespace ui {

/// Everything that floats over the hangar during one mission.
class RocketUI : public engine::Component, public engine::input::TouchHandler {
public:
    void Setup(production::Mission& hangar);

    /// None for an area without a button.
    WorkAreaUI* Find(const production::BaseWorkArea& area) const;
    const std::vector<engine::Ref<WorkAreaUI>>& WorkAreas() const { return workAreas; }
    void SetWorkAreaActive(bool active);
    /// Out of sight while a panel shows the hangar.
    void SetVisible(bool visible);
    void PrepareToLaunch();
    void ShowUpgradeUI(production::BaseWorkArea& area) const;

    void OnDestroy() override;
    /// The buttons don't keep a finger from moving the hangar, unless it is buying levels.
    bool WantsDrag(const engine::input::Touch& touch) const override;
    void OnBeginDrag(engine::input::Touch& touch) override;

private:
    void CreateWorkAreaUI(production::BaseWorkArea& area);

    BackdropEntry onScreen;
    std::vector<engine::Ref<WorkAreaUI>> workAreas;
    engine::Ref<PayloadResourcesIndicatorUI> resources;
    engine::RoutineHandle fading;
};

} // namespace ui
