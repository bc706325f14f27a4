#pragma once

#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"

#include <string>

namespace production {

/// The term of something to tell: all of them in one shuffled order, over and over. Empty when there are
/// none.
std::string NextTrivia();

/// What the leader says when nothing happens: after a while a bubble with a few dots, and the whole story for
/// whoever taps it.
class LeaderTrivia : public engine::Component {
public:
    enum class Speech { None, Short, Long };

    engine::Event<Speech> OnSpeechChange;
    /// Sounds: the bubble opens up, or closes.
    engine::Event<> OnExpand;
    engine::Event<> OnClose;

    Speech CurrentSpeech() const { return speech; }
    /// In the present language.
    std::string Text() const;
    /// The player taps the bubble.
    void Tap();

    void OnEnable() override;
    void OnDisable() override;

private:
    void Say(Speech next);
    engine::Routine Wait();

    Speech speech = Speech::None;
    double since = 0;
    std::string term;
    engine::RoutineHandle timer;
};

} // namespace production
