/*
 * Collects the canvas bounds of what should stay visible while somebody speaks. WorthSeeing looks
 * up a fixed list of interface elements by name, and Nose adds the space above the rocket's top,
 * projected through the hangar camera. Bounds are measured at the call, so they have to be fetched
 * again when things move.
 */
#include "tutorial/in_view.h"

#include "core/by_type.h"
#include "engine/render/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/inspect.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/mission/mission.h"
#include "production/mission/objective_manager.h"
#include "production/rocket/rocket.h"
#include "production/rocket/rocket_manager.h"
#include "tutorial/spot.h"
#include "ui/worlds/worlds.h"

#include <optional>

namespace tutorial {

using engine::ui::Bounds;

namespace {

/// The tip of a rocket that is ready to fly.
std::optional<Bounds> Nose()
{
    const auto* mission = core::Find<production::Mission>();
    const auto* camera = core::Find<production::HangarCameraManager>();
    if (!mission || !camera || !ui::Worlds::IsVisible(ui::Backdrop::Hangar) || !mission->rocket ||
        !mission->objectives->IsIn(core::ObjectiveStateEnum::RocketLaunchObjectiveState)) {
        return {};
    }
    constexpr float halfWidth = 1.8f;
    constexpr float height = 3.3f;
    const glm::vec3 foot = mission->rocket->Rocket().Top();
    const auto onCanvas = [camera](const glm::vec3& place) {
        return engine::ui::FromPicture(camera->Camera().ToPicture(place).at);
    };
    // The box stands on the rocket's top, 3.6 world units wide and 3.3 high. Just two opposite
    // corners are projected, which fits as long as the camera isn't tilted sideways.
    return Bounds{onCanvas(foot - glm::vec3(halfWidth, 0, 0)),
                  onCanvas(foot + glm::vec3(halfWidth, height, 0))};
}

} // namespace

std::vector<Bounds> WorthSeeing()
{
    static const Spot spots[] = {
        Spot("ForSale/Buy"),         Spot("PayloadUI"),        Spot("ObjectiveManagerUI/Launch"),
        Spot("LaunchRewards"),       Spot("SelectedCard"),     Spot("LeaderPage/Figure"),
        Spot("MissionCenter/Chest"), Spot("Waiting/Launches"), Spot("New/Enter"),
    };
    std::vector<Bounds> places;
    for (const Spot& spot : spots) {
        // A name may match several elements, and each adds its bounds; one without a match adds
        // nothing.
        for (engine::Object* found : engine::ui::FindAll(spot.Path())) {
            places.push_back(engine::ui::Describe(*found).place);
        }
    }
    if (const std::optional<Bounds> nose = Nose()) {
        places.push_back(*nose);
    }
    return places;
}

} // namespace tutorial
