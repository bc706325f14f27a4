#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_area.h"
#include "production/leaders/leader_view.h"
#include "ui/widgets/hangar_selection_ui.h"
#include "ui/widgets/progress_ui.h"

namespace ui {

/// The hangar that the leaders' screen works on, and who leads it.
class ActiveSuperWorkerUI : public engine::Component {
public:
    engine::Event<const production::SuperWorkerView&> OnInfo;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

    void UpdateCurrent();
    /// Who works in the chosen hangar, if anybody does.
    const production::SuperWorkerView* Leader() const;
    /// Room for his figure.
    engine::ui::Rect& Figure() const { return *figure; }
    HangarSelectionUI& HangarSelection() const { return *hangars; }
    engine::ui::Button& InfoButton() const { return *info; }
    engine::ui::Button& UpgradeButton() const { return *upgrade; }

private:
    engine::Ref<HangarSelectionUI> hangars;
    engine::Ref<engine::ui::Picture> planet;
    engine::Ref<engine::ui::Text> hangar;
    engine::Ref<engine::ui::Rect> figure;
    engine::Ref<engine::Object> assigned;
    engine::Ref<engine::Object> unassigned;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::ui::Text> level;
    engine::Ref<ProgressUI> cards;
    engine::Ref<engine::ui::Button> info;
    engine::Ref<engine::ui::Button> upgrade;
    engine::Ref<engine::ui::TouchArea> aboutHim; // his figure, and all that stands beside it
};

} // namespace ui
