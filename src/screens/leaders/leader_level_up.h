#pragma once

#include "engine/base/event.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_area.h"
#include "production/leaders/leader_view.h"
#include "screens/leaders/leader_stage.h"
#include "ui/widgets/progress_ui.h"

#include <functional>
#include <string>
#include <vector>

namespace ui {

/// Pays for a leader's next level, or his first one, and celebrates it. Leads to where Space Cash comes from
/// if that is what's missing.
void LevelUp(const production::SuperWorkerView& leader);

/// The celebration: his cards are used up, then he dances in golden light while his numbers roll. Each tap
/// shortens what is going on; the last one leaves.
class LeaderLevelUp : public engine::Component {
public:
    /// Over everything, for a leader who has just reached his level.
    static void Show(const production::SuperWorkerView& leader);
    static bool IsOpen();
    /// Leaves, however far it has come.
    static void Hide();

    static engine::Event<>& OnShow();
    /// Everything has been shown; it waits for the last tap.
    static engine::Event<>& OnAnimationEnd();
    static engine::Event<>& OnEnd();

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

private:
    /// One of the lines that count up.
    struct Gain {
        const char* row;
        float before;
        float after;
        std::function<std::string(float)> format;
    };

    void Setup(const production::SuperWorkerView& leader);
    engine::Routine Celebrate();
    void ShowCards(int amount, int towards);
    engine::Routine ShowGain(const Gain& gain);
    /// As engine::During, but a tap ends it, and whatever follows in the same act.
    engine::Routine Roll(double seconds, std::function<void(float)> show);

    engine::Ref<LeaderStage> stage;
    engine::Ref<engine::ui::TouchArea> touchArea;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::ui::Text> levelBefore;
    engine::Ref<engine::ui::Text> levelNow;
    engine::Ref<engine::Object> arrow;
    engine::Ref<engine::ui::Text> cards;
    engine::Ref<engine::ui::Bar> cardsBar;
    engine::Ref<engine::Object> tapToContinue;
    std::vector<Gain> gains;
    int goal = 0;
    int cardsLeft = 0;
    int nextGoal = 0; ///< none at the highest level
    bool isFirst = false;
    bool tapped = false;
    bool finished = false;
};

} // namespace ui
