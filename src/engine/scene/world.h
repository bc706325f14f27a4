#pragma once

#include "engine/base/clock.h"
#include "engine/scene/object.h"
#include "engine/scene/scheduler.h"

#include <memory>
#include <string_view>
#include <vector>

namespace engine {

/// Everything that lives while the program runs: the scenes with their objects, the routines and the clock.
/// There is one at a time, on the thread that has made it: others see none. Tests make their own.
class World {
public:
    World();
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    static World& Current();
    static bool Exists() { return current != nullptr; }

    Clock& Time() { return clock; }
    Scheduler& Routines() { return routines; }

    /// One frame of game logic: the application adds input before `Update` and drawing before `EndFrame`.
    void BeginFrame(double realSeconds);
    void Update();
    /// Brings what is only looked at up to date. Needed only for frames that somebody sees.
    void Present();
    /// For who goes by what is seen: then this frame is presented even if nobody sees it.
    void Watch() { isWatched = true; }
    void PresentIfWatched();
    /// What begins now has to show its start itself, or it would be seen finished for one frame.
    bool IsPresenting() const { return isPresenting; }
    void EndFrame();
    /// A whole frame that nobody sees.
    void Step(double realSeconds);

    // Scenes are objects at the top of the tree. New objects without a parent go to the active one.
    Object& AddScene(std::string name, bool active = true);
    Object* Scene(std::string_view name) const;
    Object& ActiveScene() const { return *activeScene; }
    void SetActiveScene(Object& scene) { activeScene = &scene; }
    /// Holds what outlives every scene.
    Object& Persistent() const { return *scenes.front(); }
    const std::vector<std::unique_ptr<Object>>& Scenes() const { return scenes; }

    /// Keeps something until the end of the frame that may still be in the middle of its own call.
    template <typename T>
    void Discard(std::unique_ptr<T> thing)
    {
        discarded.push_back(std::shared_ptr<void>(std::move(thing)));
    }

private:
    friend class Object;
    friend class Component;

    /// Components that are called in every frame, in the order in which they were switched on.
    struct CallList {
        enum class Newcomers { Wait, Join };

        std::vector<Ref<Component>> all;
        /// Hooks may switch components on, which join at the end: they wait for the next frame, or are called
        /// in this one too.
        void Call(void (Component::*hook)(), const char* name, Newcomers newcomers);
    };

    void StartNew();
    void Sweep();

    static constinit thread_local World* current;

    Clock clock;
    Scheduler routines;
    std::vector<std::unique_ptr<Object>> scenes;
    Object* activeScene = nullptr;
    CallList updating;
    CallList presenting;
    bool isPresenting = false;
    bool isWatched = false;
    std::vector<Ref<Component>> unstarted;
    std::vector<Ref<Object>> doomed;
    std::vector<std::shared_ptr<void>> discarded;
};

} // namespace engine
