#pragma once

#include "engine/base/event.h"

#include <memory>
#include <utility>

namespace engine {

/// Keeps something locked for as long as it lives.
class [[nodiscard]] Lock {
public:
    Lock() = default;
    Lock(Lock&&) noexcept = default;
    Lock& operator=(Lock&& other) noexcept
    {
        End();
        held = std::move(other.held);
        return *this;
    }
    ~Lock() { End(); }

    void End()
    {
        if (const auto ended = std::exchange(held, nullptr); ended && --ended->count == 0) {
            ended->onChange();
        }
    }
    explicit operator bool() const { return held != nullptr; }

private:
    friend class LockSet;
    struct Held {
        int count = 0;
        Event<> onChange;
    };
    explicit Lock(std::shared_ptr<Held> set) : held(std::move(set)) {}

    std::shared_ptr<Held> held;
};

/// Says whether something may be used now. Each of those who forbid it holds a lock of his own, so that
/// nobody opens what another still needs closed.
class LockSet {
public:
    Lock Hold()
    {
        Lock lock(State());
        if (++lock.held->count == 1) {
            lock.held->onChange();
        }
        return lock;
    }
    bool IsHeld() const { return state && state->count > 0; }
    /// Raised with the first lock and with the end of the last one.
    Event<>& OnChange() { return State()->onChange; }

private:
    const std::shared_ptr<Lock::Held>& State()
    {
        if (!state) {
            state = std::make_shared<Lock::Held>();
        }
        return state;
    }

    std::shared_ptr<Lock::Held> state;
};

} // namespace engine
