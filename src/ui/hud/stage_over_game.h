#pragma once

#include "engine/base/lock.h"
#include "engine/scene/component.h"
#include "ui/worlds/worlds.h"

#include <functional>
#include <string>

namespace ui {

/// A scene of its own over whatever is on the screen, the HUD included: an opening chest, the piggy bank. All
/// of that is back when the stage has gone, whichever way it went.
class StageOverGame : public engine::Component {
public:
    /// `build` fills the scene, with a camera. When it throws, everything is as it was, and the error goes on
    /// to the caller.
    static StageOverGame& Open(const std::string& name,
                               const std::function<void(engine::Object& scene)>& build);
    static bool IsOpen() { return Worlds::IsThere(Backdrop::Stage); }

    /// The player has left; not raised when the whole game is taken down.
    engine::Event<> OnLeave;
    void Leave();

    void OnDisable() override;

private:
    BackdropEntry backdrop;
    engine::Lock hud;
};

} // namespace ui
