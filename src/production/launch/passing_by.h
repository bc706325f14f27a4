#pragma once

#include "engine/scene/component.h"
#include "production/launch/launch_view.h"

#include <vector>

namespace engine {
class Camera;
class ParticleEmitter;
} // namespace engine

namespace production {

/// What a flying rocket leaves behind: streaks that tell of its speed, and worlds that drift by. They keep
/// their places in the camera's picture.
class PassingBy : public engine::Component {
public:
    void Setup(engine::Camera& itsCamera, const LaunchView& itsView, float rocketHeight);
    void Show(float flying, bool isInSpace) const;

private:
    void AddStreaks(float rocketHeight);
    void AddPlanets();
    void ShowStreaks(bool isInSpace) const;
    void ShowPlanets(float flying) const;

    engine::Ref<engine::Camera> camera;
    LaunchView view;
    std::vector<engine::Ref<engine::ParticleEmitter>> streaks;
    std::vector<engine::Ref<engine::Object>> planets;
};

} // namespace production
