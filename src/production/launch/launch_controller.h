#pragma once

#include "engine/base/event.h"
#include "engine/render/environment.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "production/launch/launch_view.h"
#include "production/launch/passing_by.h"

#include <glm/vec3.hpp>

#include <vector>

namespace production {

class HangarCameraManager;
class RocketManager;
class RocketTransport;

/// Stages a launch: the rocket rolls to its pad with the camera beside it, the engines fire, and both rise
/// until only stars are left. The tapping game is played while they fly.
class LaunchController : public engine::Component {
public:
    engine::Event<> OnPlatformReached;
    engine::Event<> OnReadyToLaunch; // lift-off
    /// The HUD makes room for the launch, and comes back.
    engine::Event<bool> OnStage;

    void Setup(HangarCameraManager& camera);

    void EnableFollow(RocketManager& rocketManager, RocketTransport& platform, engine::Environment& around);
    /// From the way to the pad until the stage is cleared.
    bool IsUnderWay() const { return show.IsRunning() || liftOff >= 0; }
    /// While they fly: the rocket leaps ahead, or staggers.
    void React(bool well);
    /// The rocket flies on alone, and leaves the picture in so many seconds.
    void EndMinigame(double seconds);
    /// Clears the stage, also halfway through.
    void Reset();

    void OnPresent() override;

private:
    engine::Routine Perform();
    void Ignite();
    engine::Object& AddProp(const char* name, const glm::vec3& at);
    float Altitude() const;
    glm::vec3 Reaction() const;
    float BoostTremble() const;
    float Ahead(float courseHeight) const;
    void Darken(float share);

    engine::Ref<HangarCameraManager> manager;
    engine::Ref<RocketManager> rocket;
    engine::Ref<RocketTransport> transport;
    engine::Ref<engine::Environment> environment;
    engine::RoutineHandle show;

    LaunchView view;
    glm::vec3 rocketStart{0};
    engine::Fog fog;
    engine::Sky sky;
    float farthest = 0;
    double liftOff = -1;
    double departure = -1;
    double departureSeconds = 0;
    double reaction = -1;
    bool reactsWell = false;
    std::vector<engine::Ref<engine::Object>> props;
    engine::Ref<PassingBy> passing;
};

} // namespace production
