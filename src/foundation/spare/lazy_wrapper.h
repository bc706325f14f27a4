#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <optional>

namespace foundation {

/// A value that is made when somebody first asks for it, once, whichever threads ask. Copies share it.
template <class T>
class LazyWrapper {
public:
    explicit LazyWrapper(std::function<T()> factory) : state(std::make_shared<State>())
    {
        state->factory = std::move(factory);
    }

    bool IsValueCreated() const
    {
        const std::lock_guard guard(state->lock);
        return state->value.has_value();
    }
    const T& Value() const
    {
        const std::lock_guard guard(state->lock);
        if (!state->value) {
            state->value = state->factory();
        }
        return *state->value;
    }

private:
    struct State {
        std::mutex lock;
        std::function<T()> factory;
        std::optional<T> value;
    };
    std::shared_ptr<State> state;
};

} // namespace foundation
