#pragma once

#include "engine/base/ref.h"
#include "engine/routine/routine.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Object;

/// What a scene needs before it can be shown, in steps of a few milliseconds each, and what it holds.
struct SceneRecipe {
    std::vector<std::function<void()>> preparation;
    std::function<void(Object& scene)> build;
};

enum class SceneMode {
    Single, ///< takes the place of all others but the persistent one
    Additive,
};

/// A scene on its way. It takes one step of its preparation a frame, so the frames go on meanwhile.
class SceneLoad {
public:
    static void Define(const std::string& name, SceneRecipe recipe);
    /// Nothing when no scene of that name is defined.
    static std::shared_ptr<SceneLoad> Start(const std::string& name, SceneMode mode,
                                            bool allowActivation = true);

    /// Up to 0.9 while it is prepared, 1 once it is shown.
    float Progress() const { return progress; }
    bool IsDone() const { return progress == 1; }
    Object* Scene() const { return scene.Get(); }

    /// A load that isn't allowed to activate waits at 0.9.
    bool allowActivation;

private:
    explicit SceneLoad(bool activates) : allowActivation(activates) {}
    static Routine Run(std::shared_ptr<SceneLoad> load, std::string name, const SceneRecipe& recipe,
                       SceneMode mode);

    float progress = 0;
    Ref<Object> scene;
};

} // namespace engine
