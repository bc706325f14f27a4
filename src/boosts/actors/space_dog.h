#pragma once

#include "boosts/actors/actor.h"
#include "production/view/actor_places.h"

#include <string_view>

namespace engine {
class Animator;
}

namespace boosts {

/// Trots into the hangar, sniffs around, sits down and wags until somebody taps him.
class SpaceDog : public Actor {
public:
    /// In the hangar on screen, at one of the places where he likes to rest. He is out of sight again after
    /// so many seconds.
    static SpaceDog& Make(double visitSeconds);

    void OnPresent() override;

protected:
    void OnPointerClick() override;
    engine::Routine GoAway() override;
    void Report(bool wasMet) override;

private:
    engine::Routine Visit(double seconds);
    engine::Routine GoTo(glm::vec3 to, bool runs);
    engine::Routine Rejoice();
    void Show(std::string_view clip);

    production::ActorPlace place;
    glm::vec3 entrance{0};
    engine::Ref<engine::Animator> animator;
    float wantedTurn = 0; // degrees
    float turn = 0;
};

} // namespace boosts
