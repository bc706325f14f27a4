#pragma once

#include "engine/base/event.h"
#include "engine/scene/world.h"

#include <memory>
#include <stdexcept>
#include <utility>

namespace foundation {

/// What a StateMachine steps through. Each state is made anew for its turn.
class IState {
public:
    virtual ~IState() = default;
    virtual void Begin() = 0;
    virtual void Update() = 0;
    virtual void Leave() = 0;

    /// Asks the machine to go on to another state; nothing ends the machine.
    engine::Event<const std::shared_ptr<IState>&> OnStateChangeRequest;
};

class State : public IState {
public:
    void Begin() final
    {
        StartTime = engine::World::Current().Time().Time();
        OnBegin();
    }
    void Update() override {}
    void Leave() final { OnLeave(); }

    double StartTime = 0;
    double TimeInState() const { return engine::World::Current().Time().Time() - StartTime; }

protected:
    virtual void OnBegin() {}
    virtual void OnLeave() {}
    void TransitionTo(std::shared_ptr<IState> state) const { OnStateChangeRequest.Raise(state); }
    void End() const { OnStateChangeRequest.Raise(nullptr); }
};

template <class TContext>
class BaseState : public State {
public:
    explicit BaseState(TContext itsContext) : Context(std::move(itsContext)) {}

    TContext Context;
};

/// Its owner calls Update in every frame.
template <class TState = IState>
class StateMachine {
public:
    explicit StateMachine(std::shared_ptr<TState> initialState)
    {
        ChangeState(std::move(initialState));
        Running = true;
    }

    /// Throws std::bad_cast for a state that isn't a TState.
    void ChangeState(std::shared_ptr<IState> to)
    {
        if (!to) {
            Running = false;
            OnExitStateMachine.Raise();
            return;
        }
        auto next = std::dynamic_pointer_cast<TState>(to);
        if (!next) {
            throw std::bad_cast();
        }
        if (current) {
            requests.End();
            current->Leave();
            // It is often the state itself that asks for the change, from inside its own step.
            engine::World::Current().Discard(std::make_unique<std::shared_ptr<TState>>(std::move(current)));
        }
        current = std::move(next);
        requests = current->OnStateChangeRequest.Subscribe(
            [this](const std::shared_ptr<IState>& requested) { ChangeState(requested); });
        const std::shared_ptr<TState> begun = current;
        begun->Begin();
        OnStateChange.Raise(*begun);
    }

    void Update()
    {
        if (Running) {
            current->Update();
        }
    }

    TState& CurrentState() const { return *current; }
    bool InteractionValid() const { return Running; }

    bool Running = false;
    engine::Event<TState&> OnStateChange;
    engine::Event<> OnExitStateMachine;

private:
    std::shared_ptr<TState> current;
    engine::Subscription requests;
};

} // namespace foundation
