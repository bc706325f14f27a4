#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_area.h"
#include "production/leaders/leader_trivia.h"

namespace ui {

/// The leader's speech bubble in the hangar: a few dots at first, his whole story for whoever taps them.
class SuperWorkerTriviaUI : public engine::Component {
public:
    void Setup(production::LeaderTrivia& itsSpeaker);

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    /// A movement may have been cut short while the hangar was hidden.
    void OnEnable() override;

private:
    using Speech = production::LeaderTrivia::Speech;

    void Show(Speech speech);
    engine::Routine GrowTo(float width, std::string text);
    engine::Routine Leave();

    engine::Ref<production::LeaderTrivia> speaker;
    engine::Ref<engine::Object> bubble;
    engine::Ref<engine::ui::TouchArea> touchArea;
    engine::Ref<engine::ui::Text> text;
    engine::RoutineHandle moving;
};

} // namespace ui
