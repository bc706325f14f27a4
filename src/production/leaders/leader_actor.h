#pragma once

#include "production/view/world_clickable.h"

#include <string>

namespace engine {
class Animator;
class ModelRenderer;
} // namespace engine

namespace production {

class Mission;

/// The leader as he stands in his hangar; an empty stand where nobody was sent. A tap opens the leaders'
/// screen.
class SuperWorkerActor : public WorldClickable {
public:
    void Setup(Mission& itsMission);
    /// Where the speech bubble and the boost's button belong.
    glm::vec3 DialogBoxPivot() const;
    glm::vec3 BoostPivot() const;

private:
    void EvaluateAvailability();
    void ShowLeader();
    engine::Routine Greet(std::string clip);

    engine::Ref<Mission> mission;
    engine::Ref<engine::ModelRenderer> figure;
    engine::Ref<engine::Animator> animator;
    engine::Subscriptions leaderEvents;
};

} // namespace production
