#pragma once

#include "core/save/tutorial_models.h"
#include "engine/base/event.h"

namespace core {

/// How far the guided start has come: asked by whoever holds something back until the player has been told of
/// it. This one stands for a player who has it behind him.
class TutorialProgress {
public:
    virtual ~TutorialProgress() = default;

    virtual bool InProgress(TutorialSequenceId) const { return false; }
    virtual bool InProgress(TutorialStepId) const { return false; }
    virtual bool IsStepComplete(TutorialStepId) const { return true; }
    /// Whether the step runs or is complete.
    virtual bool WasStepTriggered(TutorialStepId) const { return true; }

    /// Somebody explains something or leads the player at this moment.
    virtual bool IsTeaching() const { return false; }

    /// The answers may have changed.
    engine::Event<> OnSequenceAdvance;
    engine::Event<TutorialSequenceId> OnTutorialSequenceEnd;
};

/// The running game's.
TutorialProgress& Tutorial();

} // namespace core
