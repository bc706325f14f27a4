#pragma once

#include "production/view/world_clickable.h"

#include <functional>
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
    /// Until the tutorial has introduced him, nobody stands there.
    std::function<bool()> isIntroduced = [] { return true; };

    void Setup(Mission& itsMission);
    /// After the tutorial has gone on.
    void EvaluateAvailability();

    /// Where the speech bubble and the boost's button belong.
    glm::vec3 DialogBoxPivot() const;
    glm::vec3 BoostPivot() const;

private:
    void ShowLeader();
    engine::Routine Greet(std::string clip);

    engine::Ref<Mission> mission;
    engine::Ref<engine::ModelRenderer> figure;
    engine::Ref<engine::Animator> animator;
    engine::Subscriptions leaderEvents;
};

} // namespace production
