#pragma once

#include "core/types/hangar_id.h"
#include "engine/ui/bar.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "screens/season/prize_tip.h"
#include "ui/command_table/full_page.h"
#include "ui/widgets/timer_text.h"

#include <string>
#include <vector>

namespace ui {

class SeasonStep;

/// The season: its rockets, storey by storey, and what each of them brings; the way in, and the pass.
class SeasonUI : public BaseFullscreenUI {
public:
    /// Only while a season is open.
    static void Show();

    void Bind(engine::ui::Parts& parts);
    void Connect(PersistentUI& hud) override;
    void Open() override;

private:
    void Build();
    void Refresh();
    engine::Routine ScrollToNow();
    void Enter();

    engine::Ref<engine::ui::Picture> place;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<TimerText> timer;
    engine::Ref<engine::ui::Bar> bar;
    engine::Ref<engine::ui::Text> progress;
    engine::Ref<engine::Object> steps;
    engine::Ref<PrizeTip> tip;
    engine::Ref<engine::ui::Button> pass;
    engine::Ref<engine::Object> passOwned;
    engine::Ref<engine::ui::Text> enterText;

    struct Row {
        core::HangarId hangar;
        engine::Ref<SeasonStep> step;
    };
    std::vector<Row> rows; // from the top
    std::string builtFor;
    std::string shield; // outlives its season, to say goodbye
};

} // namespace ui
