#pragma once

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"

#include <optional>
#include <string>

namespace ui {

/// Counts down to a moment: "2h 14m", or in a sentence around it.
class TimerText : public engine::Component {
public:
    engine::Event<> OnElapsed;

    /// The term of a sentence with a {0} for the time.
    std::string sentence;
    static void Describe(auto& self, auto& fields) { fields("sentence", self.sentence); }

    void SetEnd(const engine::DateTime& utc);

    void Bind(engine::ui::Parts& parts) { parts.Bind("Left", text); }
    void OnEnable() override;

private:
    engine::Routine Count();

    engine::Ref<engine::ui::Text> text;
    std::optional<engine::DateTime> end;
    engine::RoutineHandle counting;
};

} // namespace ui
