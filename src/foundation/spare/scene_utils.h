#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/scene_load.h"

#include <functional>
#include <memory>
#include <string>

namespace foundation {

/// Covers the screen in black, or uncovers it, in Yielder::WaitTransitionTime.
using SceneFade = std::function<void(bool toBlack)>;

namespace SceneUtils {

/// Changes scenes behind a black screen. The taker gets the load to watch it. Run it on something that
/// outlives the change, or the screen stays black.
engine::Routine LoadSceneAsync(std::string sceneName,
                               std::function<void(std::shared_ptr<engine::SceneLoad>)> taker,
                               engine::SceneMode mode, SceneFade fade);

} // namespace SceneUtils

} // namespace foundation
