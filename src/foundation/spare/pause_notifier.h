#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"

namespace foundation {

/// Tells when the game leaves the screen and when it returns: first OnPause, then OnLatePause.
class ApplicationPauseNotifier : public engine::Component {
public:
    engine::Event<bool> OnPause;
    engine::Event<bool> OnLatePause;

    /// As if it had really happened.
    void ForcePause(bool paused) { NotifyPause(paused); }
    void OnCreate() override;

protected:
    virtual void NotifyPause(bool paused) { InstantPause(paused); }
    void InstantPause(bool paused) const;
};

/// Tells of the return one frame late, when everything moves again.
class DelayedApplicationPauseNotifier final : public ApplicationPauseNotifier {
protected:
    void NotifyPause(bool paused) override;
};

} // namespace foundation
