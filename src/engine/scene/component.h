#pragma once

#include "engine/base/event.h"
#include "engine/base/ref.h"
#include "engine/routine/routine.h"

#include <functional>

namespace engine {

class Object;

/// A part of an object's behaviour. Its hooks run in this order: OnCreate (once, at the first activation),
/// OnEnable, OnStart (once, before the first frame), OnUpdate in every frame, OnDisable, OnDestroy. One that
/// throws is logged and everything else goes on; a component whose OnCreate threw stays off for good.
class Component : public Trackable {
public:
    virtual ~Component() = default;

    /// Inside Object::Add, on a hidden object too.
    virtual void OnAttach() {}
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    /// Game logic of a frame. Called only for classes that override it.
    virtual void OnUpdate() {}
    /// What is only looked at: anchors over moving things, counters that tick. Runs after the frame's logic
    /// and routines, and only in frames that somebody sees. Called only for classes that override it.
    virtual void OnPresent() {}
    virtual void OnDisable() {}
    /// Runs only if OnCreate has run.
    virtual void OnDestroy() {}
    /// Objects came to be directly below this one, left it or changed their order.
    virtual void OnChildrenChange() {}

    Object& Owner() const { return *owner; }
    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool enable);
    /// Enabled, on an object that is active in the hierarchy.
    bool IsRunning() const { return running; }

    /// Runs the routine's first step at once; the routine ends when the object is switched off or destroyed.
    RoutineHandle Start(Routine routine) const;
    /// Takes a lambda that returns a Routine and keeps its captures alive for as long as it runs.
    RoutineHandle Start(std::function<Routine()> routine) const;

protected:
    /// Subscriptions that end with this component.
    Subscriptions subscriptions;

private:
    friend class Object;
    friend class World;

    /// False if the hook threw.
    bool Call(void (Component::*hook)(), const char* name);
    void Create();

    Object* owner = nullptr;
    bool enabled = true;
    bool created = false;
    bool broken = false;
    bool started = false;
    bool running = false;
    bool updates = false;
    bool presents = false;
};

} // namespace engine
