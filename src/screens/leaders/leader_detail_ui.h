/*
 * Declares the page that shows a single leader and lets the player raise his level. It is opened
 * with a leader and a stage, and it keeps both so that later events can bring the page up to date
 * without being handed them again. The parts are bound by name before they are used.
 */
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "production/leaders/leader_view.h"
#include "ui/framework/closeable.h"
#include "ui/hud/persistent_ui.h"
#include "ui/widgets/progress_ui.h"

namespace ui {

class LeaderStage;

/// The page of one leader, over the collection: who he is, what he can do, and what his next level brings.
class SuperWorkerDetailUI : public CloseableUI, public HudScreen {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void Connect(PersistentUI& hud) override;

    void Open(const production::SuperWorkerView& itsLeader, LeaderStage& itsStage);
    void OnClosed() override;

    // Null until the first Open. Closing doesn't reset it, so it then still names the leader shown
    // last.
    const production::SuperWorkerView* WorkerInfo() const { return leader; }
    engine::ui::Button& UpgradeButton() const { return *upgrade; }

private:
    void Refresh();
    void ShowSkills();
    void ShowPassives();
    void ShowCrew();

    // Not owned; the view belongs to whoever called Open.
    const production::SuperWorkerView* leader = nullptr;
    // Draws the figure and the backdrop; this page only tells it whom and which place to show.
    engine::Ref<LeaderStage> stage;
    engine::Ref<engine::Object> figure;
    engine::Ref<engine::ui::ScrollView> scroll;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::ui::Picture> planet;
    engine::Ref<engine::ui::Text> workplace;
    engine::Ref<engine::ui::Text> level;
    engine::Ref<ProgressUI> cards;
    engine::Ref<engine::ui::Text> duration;
    engine::Ref<engine::ui::Text> cooldown;
    engine::Ref<engine::Object> skills;
    engine::Ref<engine::Object> passives;
    engine::Ref<engine::Object> crew;
    engine::Ref<engine::Object> foot;
    engine::Ref<engine::ui::Button> upgrade;
    engine::Ref<engine::ui::Button> close;
};

} // namespace ui
