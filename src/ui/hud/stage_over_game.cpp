/*
 * Puts a scene of its own over the game and takes it away again. Open hides the HUD with a lock,
 * has the scene filled and enters the stage's backdrop. The stage holds both and gives them up in
 * OnDisable, so deactivating its scene is enough to bring the rest back.
 */
#include "ui/hud/stage_over_game.h"

#include "core/session.h"
#include "engine/scene/world.h"
#include "ui/hud/persistent_ui.h"
#include "ui/transitions/scene_transitions_ui.h"

namespace ui {

StageOverGame& StageOverGame::Open(const std::string& name,
                                   const std::function<void(engine::Object& scene)>& build)
{
    engine::Object& scene = engine::World::Current().AddScene(name);
    auto& stage = scene.Add<StageOverGame>();
    if (PersistentUI* interface = PersistentUI::Current()) {
        stage.hud = interface->Hide();
    }
    if (core::ApplicationSession* application = core::ApplicationSession::Current()) {
        stage.subscriptions += application->OnReload.Subscribe([&scene] { scene.Destroy(); });
    }
    try {
        build(scene);
    } catch (...) {
        // Gives the HUD back now, without waiting for the destruction.
        scene.SetActive(false);
        scene.Destroy();
        throw;
    }
    // Needs the camera that `build` has just made.
    stage.backdrop = Worlds::Enter(Backdrop::Stage, scene.Find<engine::Camera>());
    SceneTransitionsUI::Reveal();
    return stage;
}

void StageOverGame::Leave()
{
    if (!Owner().IsActiveSelf()) {
        return; // a second tap in the same frame
    }
    // The HUD and the backdrop are released before OnLeave is raised, so its handlers find the
    // game as it was.
    Owner().SetActive(false);
    Owner().Destroy();
    SceneTransitionsUI::Reveal();
    OnLeave();
}

void StageOverGame::OnDisable()
{
    backdrop.End();
    hud.End();
}

} // namespace ui
