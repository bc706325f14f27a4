/*
 * Turns the application's pause and resume into one event pair with a bool, true for a pause. Both
 * pass through the virtual NotifyPause, where a subclass can shift the timing, and end in
 * InstantPause.
 */
#include "foundation/spare/pause_notifier.h"

#include "engine/app/application.h"
#include "foundation/routine/coroutine_runner.h"

namespace foundation {

void ApplicationPauseNotifier::OnCreate()
{
    if (engine::Application::Exists()) {
        engine::Application& application = engine::Application::Current();
        subscriptions += application.OnPause.Subscribe([this] { NotifyPause(true); });
        subscriptions += application.OnResume.Subscribe([this] { NotifyPause(false); });
    }
}

void ApplicationPauseNotifier::InstantPause(bool paused) const
{
    // Every OnPause listener is called before the first OnLatePause listener.
    OnPause.Raise(paused);
    OnLatePause.Raise(paused);
}

void DelayedApplicationPauseNotifier::NotifyPause(bool paused)
{
    if (paused) {
        InstantPause(true);
    } else {
        DelayCall(*this, [this] { InstantPause(false); });
    }
}

} // namespace foundation
