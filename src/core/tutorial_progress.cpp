/*
 * Falls back to one shared, finished progress when none is registered, so callers need no null
 * check.
 */
#include "core/tutorial_progress.h"

#include "core/by_type.h"

namespace core {

TutorialProgress& Tutorial()
{
    static TutorialProgress complete;
    TutorialProgress* const running = Find<TutorialProgress>();
    return running ? *running : complete;
}

} // namespace core
