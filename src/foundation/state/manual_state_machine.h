#pragma once

#include "engine/scene/object.h"

#include <functional>
#include <stdexcept>
#include <string>
#include <typeindex>
#include <vector>

namespace foundation {

/// Shows one of several states, each a component of its own type on an object below a common parent.
template <class TBase>
class ManualStateMachine {
public:
    ManualStateMachine() = default;
    explicit ManualStateMachine(engine::Object& parent) { Setup(parent); }

    /// Finds the states and hides them all. Throws std::logic_error when two are of the same type.
    void Setup(engine::Object& parent)
    {
        std::vector<Entry> found;
        for (TBase* state : parent.FindAll<TBase>()) {
            const std::type_index type = typeid(*state);
            for (const Entry& entry : found) {
                if (entry.type == type) {
                    throw std::logic_error(parent.Name() + " has two states of the same type");
                }
            }
            found.push_back({type, state});
        }
        states = std::move(found);
        activeState = nullptr;
        initialized = true;
        DisableAll();
    }

    /// Throws std::out_of_range when there is no such state.
    template <class T>
    T& ChangeState()
    {
        T& state = *GetState<T>();
        Show(state);
        return state;
    }
    /// The first state that fits; without one nothing changes.
    TBase* ChangeState(const std::function<bool(const TBase&)>& selector)
    {
        for (const Entry& entry : states) {
            if (entry.state && selector(*entry.state)) {
                Show(*entry.state);
                return entry.state.Get();
            }
        }
        return nullptr;
    }

    template <class T>
    T* GetState() const
    {
        for (const Entry& entry : states) {
            if (entry.type == typeid(T)) {
                return static_cast<T*>(entry.state.Get());
            }
        }
        throw std::out_of_range(std::string("there is no state ") + typeid(T).name());
    }
    std::vector<TBase*> States() const
    {
        std::vector<TBase*> all;
        for (const Entry& entry : states) {
            all.push_back(entry.state.Get());
        }
        return all;
    }

    TBase* ActiveState() const { return activeState.Get(); }
    bool Initialized() const { return initialized; }

    /// The active state is remembered; changing to it shows it again.
    void DisableAll()
    {
        for (const Entry& entry : states) {
            if (entry.state) {
                entry.state->Owner().SetActive(false);
            }
        }
    }

private:
    struct Entry {
        std::type_index type;
        engine::Ref<TBase> state;
    };

    void Show(TBase& state)
    {
        if (activeState && activeState.Get() != &state) {
            activeState->Owner().SetActive(false);
        }
        activeState = state;
        state.Owner().SetActive(true);
    }

    std::vector<Entry> states;
    engine::Ref<TBase> activeState;
    bool initialized = false;
};

} // namespace foundation
