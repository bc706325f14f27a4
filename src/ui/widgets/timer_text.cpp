#include "ui/widgets/timer_text.h"

#include "engine/scene/now.h"
#include "engine/ui/registry.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "foundation/text/time_format.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(TimerText);

void TimerText::SetEnd(const engine::DateTime& utc)
{
    end = utc;
    OnEnable();
}

void TimerText::OnEnable()
{
    counting.Stop();
    if (end && IsRunning()) {
        counting = Start(Count());
    }
}

engine::Routine TimerText::Count()
{
    for (bool isOver = false; !isOver;) {
        const engine::TimeSpan left = std::max(*end - engine::UtcNow(), engine::TimeSpan::Zero);
        const std::string time = foundation::TimeFormatter::Format(left);
        text->SetText(sentence.empty() ? time
                                       : foundation::FormatText(foundation::Translate(sentence), time));
        isOver = left == engine::TimeSpan::Zero;
        if (!isOver) {
            co_await engine::RealSeconds{1};
        }
    }
    co_await engine::NextFrame; // who hears of it may set the next end, which may have passed too
    OnElapsed();
}

} // namespace ui
