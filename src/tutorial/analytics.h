#pragma once

#include "core/save/tutorial_models.h"

namespace tutorial::Analytics {

void TutorialStep(core::TutorialStepId step, core::TutorialSequenceId sequence);
void TutorialABReady();
void TutorialMainSequenceBegin();
void TutorialMainSequenceEnd();

} // namespace tutorial::Analytics
