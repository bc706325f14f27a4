#pragma once

#include "engine/ui/bar.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "screens/missions/mission_slot.h"

namespace ui {

/// The daily side of the mission centre: the chest that missions fill, and the missions.
class MissionList : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { subscriptions.Clear(); }

    MissionSlot& Slot(int index) const;

private:
    void Refresh();
    void ShowChest();
    void OpenChest();

    engine::Ref<engine::ui::Button> chest;
    engine::Ref<engine::ui::Bar> chestProgress;
    engine::Ref<engine::ui::Text> chestText;
    engine::Ref<engine::Object> open;
    engine::Ref<engine::Object> slots;
};

} // namespace ui
