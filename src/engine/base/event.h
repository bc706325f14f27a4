#pragma once

#include "engine/base/guard.h"

#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

namespace detail {
struct HandlerBase {
    bool live = true;
};
} // namespace detail

/// Keeps one handler subscribed for as long as it lives.
class [[nodiscard]] Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::shared_ptr<detail::HandlerBase> subscribed) : handler(std::move(subscribed)) {}
    Subscription(Subscription&&) noexcept = default;
    Subscription& operator=(Subscription&& other) noexcept
    {
        End();
        handler = std::move(other.handler);
        return *this;
    }
    ~Subscription() { End(); }

    void End()
    {
        if (handler) {
            handler->live = false;
            handler.reset();
        }
    }
    explicit operator bool() const { return handler != nullptr; }

private:
    std::shared_ptr<detail::HandlerBase> handler;
};

/// The subscriptions of one owner; they end with it, or all at once.
class Subscriptions {
public:
    Subscriptions& operator+=(Subscription subscription)
    {
        all.push_back(std::move(subscription));
        return *this;
    }
    void Clear() { auto ended = std::exchange(all, {}); }
    bool Empty() const { return all.empty(); }

private:
    std::vector<Subscription> all;
};

/// Calls its subscribers at once, in order of subscription. A handler may subscribe, unsubscribe or destroy
/// anything, this event included; who subscribes during a raise hears the next one. One that throws is logged
/// and harms neither the others nor the raiser.
template <typename... Args>
class Event {
public:
    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;
    ~Event()
    {
        if (state) {
            state->gone = true;
        }
    }

    Subscription Subscribe(std::function<void(Args...)> call)
    {
        if (!state) {
            state = std::make_shared<State>();
        }
        state->Sweep();
        auto handler = std::make_shared<Handler>();
        handler->call = std::move(call);
        state->handlers.push_back(handler);
        return Subscription(std::move(handler));
    }

    /// Subscribes for good: for handlers that live as long as the event itself.
    void Always(std::function<void(Args...)> call) { forever += Subscribe(std::move(call)); }

    void Raise(Args... args) const
    {
        if (!state || state->handlers.empty()) {
            return;
        }
        const std::shared_ptr<State> kept = state;
        const Raising raising{*kept};
        const std::size_t count = kept->handlers.size();
        for (std::size_t i = 0; i < count && !kept->gone; ++i) {
            Handler& handler = *kept->handlers[i];
            if (handler.live) {
                try {
                    handler.call(args...);
                } catch (...) {
                    LogFailure(handler.call.target_type());
                }
            }
        }
    }
    void operator()(Args... args) const { Raise(args...); }

    bool HasSubscribers() const
    {
        if (state) {
            for (const auto& handler : state->handlers) {
                if (handler->live) {
                    return true;
                }
            }
        }
        return false;
    }

private:
    struct Handler : detail::HandlerBase {
        std::function<void(Args...)> call;
    };
    struct State {
        std::vector<std::shared_ptr<Handler>> handlers;
        int depth = 0;
        bool gone = false;

        void Sweep()
        {
            if (depth == 0) {
                std::erase_if(handlers, [](const auto& handler) { return !handler->live; });
            }
        }
    };
    struct Raising {
        State& state;
        explicit Raising(State& raised) : state(raised) { ++state.depth; }
        ~Raising()
        {
            --state.depth;
            state.Sweep();
        }
    };

    std::shared_ptr<State> state;
    Subscriptions forever;
};

} // namespace engine
