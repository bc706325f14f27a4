/*
 * Starts loading a scene while the screen fades to black, holds back its activation until the fade
 * time has passed and the load is far enough, then uncovers the screen and waits for the end.
 */
#include "foundation/spare/scene_utils.h"

#include "engine/base/log.h"
#include "foundation/spare/yielder.h"

#include <utility>

namespace foundation {

engine::Routine SceneUtils::LoadSceneAsync(std::string sceneName,
                                           std::function<void(std::shared_ptr<engine::SceneLoad>)> taker,
                                           engine::SceneMode mode, SceneFade fade)
{
    fade(true);
    const auto load = engine::SceneLoad::Start(sceneName, mode, false);
    if (load && taker) {
        taker(load);
    }
    // Waited for even when the load failed, so that the two fades don't overlap.
    co_await Yielder::WaitTransitionTime;
    if (!load) {
        engine::Log::Error("There is no scene {}", sceneName);
        fade(false);
        co_return;
    }
    while (load->Progress() < 0.9f) {
        co_await engine::NextFrame;
    }
    load->allowActivation = true;
    fade(false);
    while (!load->IsDone()) {
        co_await engine::NextFrame;
    }
}

} // namespace foundation
