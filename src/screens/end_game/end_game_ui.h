#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_area.h"
#include "production/mission/mission_end.h"
#include "screens/end_game/end_screen.h"

#include <functional>
#include <string>

namespace ui {

class Confetti;
class EndGamePlanetUI;
class EndGameResourceRewardUI;
class EndGameRewardSequenceUI;

/// What a launch has brought: shown step by step, then left with a tap, through the chest into the next
/// mission.
class EndGameUI : public EndScreen {
public:
    /// The session's one screen, made when it is first needed.
    static EndGameUI& Get();

    engine::Event<> OnOpen;

    /// `atTheEnd` ends the mission when the player leaves; after a restart that has happened already.
    void Setup(const production::MissionPay& brought, std::function<void()> atTheEnd = {});

    void Close() override;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

private:
    engine::Routine ShowPrizes();
    void Continue();
    void GoToNextMission();

    engine::Ref<engine::ui::Picture> placeLeft;
    engine::Ref<engine::ui::TouchArea> nextMission;
    engine::Ref<engine::Object> tapToContinue;
    engine::Ref<engine::Object> box;
    engine::Ref<engine::ui::Picture> boxPicture;
    engine::Ref<engine::ui::Text> boxName;
    engine::Ref<engine::Object> credits;
    engine::Ref<engine::ui::Text> creditsAmount;
    engine::Ref<Confetti> confetti;
    engine::Ref<EndGamePlanetUI> planet;
    engine::Ref<EndGameResourceRewardUI> resource;
    engine::Ref<EndGameRewardSequenceUI> track;

    production::MissionPay pay;
    std::function<void()> endMission;
    bool ready = false;
};

} // namespace ui
