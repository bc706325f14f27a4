#pragma once

#include "engine/base/event.h"
#include "engine/routine/routine.h"

#include <functional>
#include <memory>

namespace foundation {

namespace Yielder {

/// Until a game session exists. The session's owner says how to tell.
engine::Until WaitForGameSession();
void SetGameSessionTest(std::function<bool()> exists);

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
