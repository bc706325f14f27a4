/*
 * Drives the frame: BeginFrame moves the clock and starts new components, Update calls hooks and
 * then routines, and EndFrame runs the last routines before it frees what was given up. Hooks may
 * make or end things while a list is being walked, so new components wait in `unstarted` and ended
 * things in `doomed` and `discarded` until StartNew and Sweep take them.
 */
#include "engine/scene/world.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace engine {

constinit thread_local World* World::current = nullptr;

World::World()
{
    if (current) {
        throw std::logic_error("There is one world at a time");
    }
    current = this;
    // Has to be added first, since Persistent() returns the front scene.
    AddScene("Persistent");
    activeScene = &AddScene("Main");
}

World::~World()
{
    // Routines end while the scenes still stand, and `current` is cleared last, so what ends here
    // can still reach the world.
    routines.StopAll();
    while (!scenes.empty()) {
        scenes.back()->DestroyNow();
    }
    discarded.clear();
    current = nullptr;
}

World& World::Current()
{
    return *current;
}

Object& World::AddScene(std::string name, bool active)
{
    scenes.push_back(std::unique_ptr<Object>(new Object(std::move(name))));
    Object& scene = *scenes.back();
    scene.SetActive(active);
    return scene;
}

Object* World::Scene(std::string_view name) const
{
    const auto found = std::ranges::find(scenes, name, &Object::Name);
    return found != scenes.end() ? found->get() : nullptr;
}

void World::BeginFrame(double realSeconds)
{
    clock.BeginFrame(realSeconds);
    StartNew();
}

void World::Update()
{
    updating.Call(&Component::OnUpdate, "OnUpdate", CallList::Newcomers::Wait);
    routines.Run(clock.Time(), clock.RealTime());
    StartNew();
}

void World::Present()
{
    isPresenting = true;
    routines.Present();
    presenting.Call(&Component::OnPresent, "OnPresent", CallList::Newcomers::Join);
    isPresenting = false;
}

void World::PresentIfWatched()
{
    // The flag is cleared before presenting, so a Watch() from within a hook counts for the next
    // time.
    if (std::exchange(isWatched, false)) {
        Present();
    }
}

void World::EndFrame()
{
    routines.RunEndOfFrame();
    Sweep();
}

void World::Step(double realSeconds)
{
    BeginFrame(realSeconds);
    Update();
    EndFrame();
}

void World::StartNew()
{
    while (!unstarted.empty()) {
        // Takes the batch out first: an OnStart may add to `unstarted` without upsetting this
        // loop, and the outer loop picks that up.
        for (const Ref<Component>& component : std::exchange(unstarted, {})) {
            if (component && component->running && !component->started) {
                component->started = true;
                component->Call(&Component::OnStart, "OnStart");
            }
        }
    }
}

void World::Sweep()
{
    while (!doomed.empty() || !discarded.empty()) {
        for (const Ref<Object>& object : std::exchange(doomed, {})) {
            if (object) {
                object->DestroyNow();
            }
        }
        // Freed at the end of this pass, when the member is already empty, so destructors may
        // discard or doom more for another pass.
        const auto freed = std::exchange(discarded, {});
    }
}

void World::CallList::Call(void (Component::*hook)(), const char* name, Newcomers newcomers)
{
    bool ended = false;
    const auto call = [&](const Ref<Component>& called) {
        Component* component = called.Get();
        if (component && component->running) {
            component->Call(hook, name);
        } else {
            ended = true;
        }
    };
    // Goes by index, as a hook may make the vector grow and move. With 3 entries and a fourth
    // added by a hook, Wait stops after index 2, while Join starts the newcomer and calls index 3
    // too.
    const std::size_t count = all.size();
    for (std::size_t i = 0; i < count; ++i) {
        call(all[i]);
    }
    for (std::size_t i = count; newcomers == Newcomers::Join && i < all.size(); ++i) {
        Current().StartNew();
        call(all[i]);
    }
    // Ended entries are erased only after the walk, since erasing during it would shift the
    // indexes.
    if (ended) {
        std::erase_if(all, [](const Ref<Component>& component) { return !component || !component->running; });
    }
}

} // namespace engine
