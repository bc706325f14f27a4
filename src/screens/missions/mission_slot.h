#pragma once

#include "engine/base/date_time.h"
#include "engine/ui/bar.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "progression/missions/daily_mission_manager.h"
#include "screens/missions/reward_tag.h"
#include "ui/widgets/timer_text.h"

#include <memory>
#include <optional>

namespace ui {

/// A place for a daily mission, or the wait for the next one. A tap on the card claims what is done, and
/// swaps what isn't.
class MissionSlot : public engine::Component {
public:
    using Mission = core::DefinedDailyMission;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

    void ShowMission(std::shared_ptr<Mission> shown);
    /// Without a time where nobody knows it.
    void ShowWait(std::optional<engine::DateTime> end);

    const std::shared_ptr<Mission>& Shown() const { return mission; }
    engine::ui::Button& Card() const { return *card; }

private:
    void Press();
    void AskToReplace();

    std::shared_ptr<Mission> mission;

    engine::Ref<engine::ui::Button> card;
    engine::Ref<engine::Object> plate;
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> difficulty;
    engine::Ref<engine::ui::Text> title;
    engine::Ref<engine::ui::Text> description;
    engine::Ref<engine::ui::Bar> progress;
    engine::Ref<engine::ui::Text> progressText;
    engine::Ref<RewardTag> reward;
    engine::Ref<engine::Object> action;
    engine::Ref<engine::ui::Text> actionName;
    engine::Ref<engine::Object> waiting;
    engine::Ref<TimerText> timer;
};

} // namespace ui
