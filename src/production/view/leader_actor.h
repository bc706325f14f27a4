#pragma once

#include "production/view/world_clickable.h"

#include <string>
#include <string_view>

namespace engine {
class Animator;
class ModelRenderer;
} // namespace engine

namespace production {

class Mission;

/// super_worker_07 is the model leader_07.
std::string LeaderModel(std::string_view leaderId);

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
    void Greet(const char* clip);

    engine::Ref<Mission> mission;
    engine::Ref<engine::ModelRenderer> figure;
    engine::Ref<engine::Animator> animator;
    engine::RoutineHandle greeting;
    engine::Subscriptions leaderEvents;
};

} // namespace production
