#pragma once

#include "engine/base/event.h"
#include "engine/routine/routine.h"

#include <functional>
#include <memory>

namespace foundation {

/// The waits that everybody uses. Seconds are game time.
namespace Yielder {

inline constexpr engine::Seconds Instant{0};
inline constexpr engine::Seconds WaitHalfSecond{0.5};
inline constexpr engine::Seconds WaitOneSecond{1};
/// How long a change of scene takes to fade, one way.
inline constexpr engine::Seconds WaitTransitionTime{0.2};
inline constexpr engine::EndOfFrame WaitEndOfFrame{};
/// Nothing moves in steps of its own here: every frame is one.
inline constexpr engine::Frames WaitForFixedUpdate{1};

/// Until a game session exists. The session's owner says how to tell.
engine::Until WaitForGameSession();
void SetGameSessionTest(std::function<bool()> exists);

/// Unlike engine::Seconds it takes no frame when there is nothing to wait for.
engine::Routine Wait(double seconds);
engine::Routine WaitFrames(int frames);

} // namespace Yielder

/// Remembers whether an event has been raised since: `co_await awaiter.Task();`
class EventAwaiter {
public:
    explicit EventAwaiter(engine::Event<>& event);
    EventAwaiter(const EventAwaiter&) = delete;
    EventAwaiter& operator=(const EventAwaiter&) = delete;
    bool HasArrived() const { return *arrived; }
    engine::Until Task() const;

private:
    std::shared_ptr<bool> arrived = std::make_shared<bool>(false);
    engine::Subscription subscription;
};

} // namespace foundation
