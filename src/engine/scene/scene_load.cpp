#include "engine/scene/scene_load.h"

#include "engine/base/log.h"
#include "engine/scene/world.h"

#include <map>

namespace engine {

namespace {

std::map<std::string, SceneRecipe>& Recipes()
{
    static std::map<std::string, SceneRecipe> recipes;
    return recipes;
}

} // namespace

void SceneLoad::Define(const std::string& name, SceneRecipe recipe)
{
    Recipes()[name] = std::move(recipe);
}

std::shared_ptr<SceneLoad> SceneLoad::Start(const std::string& name, SceneMode mode, bool allowActivation)
{
    const auto recipe = Recipes().find(name);
    if (recipe == Recipes().end()) {
        Log::Error("[Scene] There is no scene \"{}\"", name);
        return nullptr;
    }
    std::shared_ptr<SceneLoad> load(new SceneLoad(allowActivation));
    World::Current().Routines().Start(nullptr, Run(load, name, recipe->second, mode));
    return load;
}

Routine SceneLoad::Run(std::shared_ptr<SceneLoad> load, std::string name, const SceneRecipe& recipe,
                       SceneMode mode)
{
    const float step = 0.9f / static_cast<float>(recipe.preparation.size() + 1);
    for (const auto& prepare : recipe.preparation) {
        co_await NextFrame;
        try {
            prepare();
        } catch (const std::exception& error) {
            Log::Error("[Scene] {}: {}", name, error.what()); // whoever needs it will try again
        }
        load->progress += step;
    }
    do {
        co_await NextFrame;
        load->progress = 0.9f;
    } while (!load->allowActivation);

    World& world = World::Current();
    std::vector<Ref<Object>> replaced;
    if (mode == SceneMode::Single) {
        for (const auto& scene : world.Scenes()) {
            if (scene.get() != &world.Persistent()) {
                replaced.emplace_back(scene.get());
            }
        }
    }
    Object& scene = world.AddScene(name, false);
    if (mode == SceneMode::Single) {
        world.SetActiveScene(scene);
    }
    for (const Ref<Object>& old : replaced) {
        old->Destroy();
    }
    if (recipe.build) {
        recipe.build(scene);
    }
    scene.SetActive(true);
    load->scene = &scene;
    load->progress = 1;
}

} // namespace engine
