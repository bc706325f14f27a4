#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "ui/command_table/full_page.h"
#include "ui/widgets/toggle_group.h"

namespace ui {

/// The page of the missions, with its daily side and the one for supplies. The first visit brings the first
/// missions.
class MissionCenterUI final : public BaseFullscreenUI {
public:
    enum class Side { Daily, Supplies };

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

    engine::ui::Button& Tab(Side side) const { return tabs->Toggle(static_cast<int>(side)); }

private:
    void Appear() override;
    void Report() const;

    engine::Ref<ToggleGroup> tabs;
};

} // namespace ui
