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

class UpgradeUI;

/// Everything that floats over the hangar during one mission.
class RocketUI : public engine::Component, public engine::input::TouchHandler {
public:
    void Setup(production::Mission& mission);

    /// None for an area without a button.
    WorkAreaUI* Find(const production::BaseWorkArea& area) const;
    void SetWorkAreaActive(bool active);
    /// From now on nothing but the rocket asks for a finger.
    void PrepareToLaunch();
    void ShowUpgradeUI(production::BaseWorkArea& area) const;

    void OnDestroy() override;
    /// The buttons don't keep a finger from moving the hangar, unless it is buying levels.
    bool WantsDrag(const engine::input::Touch& touch) const override;
    void OnBeginDrag(engine::input::Touch& touch) override;

private:
    void CreateWorkAreaUI(production::BaseWorkArea& area);
    void MakeRoomFor(UpgradeUI& panel);
    void SetVisible(bool visible);

    BackdropEntry onScreen;
    std::vector<engine::Ref<WorkAreaUI>> workAreas;
    engine::Ref<PayloadResourcesIndicatorUI> resources;
    engine::RoutineHandle fading;
};

} // namespace ui
