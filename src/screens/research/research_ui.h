#pragma once

#include "core/types/hangar_id.h"
#include "engine/ui/box.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "screens/research/research_element_ui.h"
#include "ui/command_table/full_page.h"
#include "ui/widgets/hangar_selection_ui.h"
#include "ui/widgets/notification_badge.h"

#include <vector>

namespace ui {

/// Where the player buys research: for all his hangars, and for the one that he chooses.
class ResearchUI final : public BaseFullscreenUI {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnClosed() override;

    void ChangeHangar(core::HangarId to);
    core::HangarId Hangar() const { return hangar; }
    /// The row of a research that is on the page, or none.
    ResearchElementUI* Row(core::ResearchId id) const;

private:
    void Appear() override;
    void ShowList(engine::Object& list, production::ResearchSet& set) const;
    void ShowLocked() const;
    engine::Routine KeepUp();
    void ShowPlace() const;

    core::HangarId hangar;
    engine::Subscriptions following;
    engine::RoutineHandle keepingUp;

    engine::Ref<engine::Object> globalSection;
    engine::Ref<engine::Object> global;
    engine::Ref<engine::Object> local;
    engine::Ref<engine::Object> lockedSection;
    engine::Ref<engine::Object> locked;
    engine::Ref<HangarSelectionUI> selection;
    engine::Ref<engine::ui::Box> sign;
    engine::Ref<engine::ui::Text> place;
    engine::Ref<engine::ui::Text> production;
};

} // namespace ui
