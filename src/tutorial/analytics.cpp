#include "tutorial/analytics.h"

#include "services/analytics/event_values.h"

namespace tutorial::Analytics {

using namespace services::EventValues;
using services::Parameters;
using services::Send;

void TutorialStep(core::TutorialStepId step, core::TutorialSequenceId sequence)
{
    Send("TutorialStepV8", [&] {
        return Parameters{{"step_name", static_cast<int>(step) < 0 ? std::string("Start")
                                                                   : std::string(foundation::EnumName(step))},
                          {"step_index", static_cast<int>(step)},
                          {"sequence_name", static_cast<int>(sequence) < 0
                                                ? std::string("Start")
                                                : std::string(foundation::EnumName(sequence))},
                          {"sequence_index", static_cast<int>(sequence)},
                          {"total_in_app_time", Statistics().totalTimePlayed}};
    });
}
void TutorialABReady()
{
    Send("TutorialABReady");
}
void TutorialMainSequenceBegin()
{
    Send("tutorial_begin");
}
void TutorialMainSequenceEnd()
{
    Send("tutorial_complete");
}

} // namespace tutorial::Analytics
