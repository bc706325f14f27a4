#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "production/research/research_set.h"
#include "ui/widgets/button_click_repeater.h"
#include "ui/widgets/price_ui.h"
#include "ui/widgets/segmented_fill_bar_ui.h"

#include <memory>

namespace ui {

/// A research with its levels. Coins buy the next one at each press, and one after the other while the finger
/// stays; what is dearer to the player is asked for first.
class ResearchElementUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

    /// The set must outlive what is shown of it.
    void Setup(production::ResearchSet& itsSet, core::ResearchId itsId);
    core::ResearchId Id() const { return id; }

private:
    const production::Research& Research() const;
    void Refresh();
    void ShowLevels(int level, int maximum);
    void PromptUpgrade();
    void Upgrade();
    void Celebrate();

    production::ResearchSet* set = nullptr;
    core::ResearchId id{};

    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> title;
    engine::Ref<engine::ui::Text> effect;
    engine::Ref<SegmentedFillBarUI> levels;
    engine::Ref<engine::ui::Text> bonus;
    engine::Ref<engine::ui::Button> buy;
    engine::Ref<engine::Object> complete;
    engine::RoutineHandle pop;
};

} // namespace ui
