#pragma once

#include "engine/ui/touch_area.h"
#include "screens/leaders/active_leader_ui.h"
#include "screens/leaders/leader_cards.h"
#include "screens/leaders/leader_stage.h"
#include "ui/command_table/full_page.h"

namespace ui {

class SuperWorkerDetailUI;

/// Where the player collects his leaders and sends them to work. It looks at one hangar at a time, which the
/// game enters when the page is closed.
class CollectionCenterUI : public BaseFullscreenUI {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnDestroy() override;
    void Connect(PersistentUI& hud) override;
    void OnClosed() override;

    void OpenDetail(const production::SuperWorkerView& leader);

    WorkerCardCollectionUI& CardCollection() const { return *cards; }
    LeaderStage& Stage() const { return *stage; }

protected:
    void Appear() override;

private:
    void HandleHangarChanged();
    void ShowActive();

    engine::Ref<ActiveSuperWorkerUI> active;
    engine::Ref<WorkerCardCollectionUI> cards;
    engine::Ref<engine::ui::TouchArea> beside;
    engine::Ref<SuperWorkerDetailUI> detail;
    engine::Ref<LeaderStage> stage;
    BackdropEntry onScreen;
};

} // namespace ui
