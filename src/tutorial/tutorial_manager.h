#pragma once

#include "core/tutorial_progress.h"
#include "engine/base/lock.h"
#include "engine/scene/component.h"
#include "tutorial/step.h"
#include "ui/command_table/command_table_tab.h"

#include <string>
#include <vector>

namespace tutorial {

class Companion;
class Guide;

/// Plays the steps of the guide and keeps how far the player has come. Made before everything that asks for
/// that. Its own elements come with the first mission, if there is anything left to tell.
class TutorialManager final : public engine::Component, public core::TutorialProgress {
public:
    void Setup(core::TutorialModel& saved);

    bool InProgress(core::TutorialSequenceId sequence) const override;
    bool InProgress(core::TutorialStepId step) const override;
    bool IsStepComplete(core::TutorialStepId step) const override;
    bool WasStepTriggered(core::TutorialStepId step) const override;
    bool IsTeaching() const override;

    /// For developers: everything, or everything before a main step, is behind the player. A step beside
    /// those waits for its moment again.
    void Skip();
    void SkipTo(core::TutorialStepId step);
    /// To see how a text looks: Orrin says it at once, in the big panel or in the bubble.
    void Say(const std::string& term, bool inBubble);

private:
    void CallOrrin();
    void PlayAnew();
    /// New remote values may leave out what is being told.
    void EndSkipped();
    engine::Routine SayAlone(std::string term, bool inBubble);
    engine::Routine PlayMain();
    engine::Routine PlayDynamic(const Step& step, core::DynamicSequenceStepModel& record);
    engine::Routine Play(const Step& step, engine::Routine (*part)(Guide&), int& substep);
    void Advance();
    void EndMain();
    void LeaveFirstMap() const;
    void ArrangeHud();
    /// Whether a page can be entered that this step brings.
    bool IsIntroduced(core::TutorialStepId step) const;
    /// What a page that this step brings still waits for.
    ui::CommandTableTab::Wait WaitFor(core::TutorialStepId step) const;
    core::DynamicSequenceStepModel* RecordOf(core::TutorialStepId step) const;

    core::TutorialModel* model = nullptr;
    core::TutorialSequenceModel* main = nullptr;
    std::vector<engine::RoutineHandle> playing;
    engine::Ref<Companion> companion;
    engine::Lock footer; // hidden until it leads somewhere
};

} // namespace tutorial
