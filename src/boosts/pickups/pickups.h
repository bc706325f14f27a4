#pragma once

#include "boosts/pickups/pickup.h"

#include <array>

namespace engine {
class ParticleEmitter;
}

namespace production {
class BaseWorkArea;
class Mission;
class Worker;
} // namespace production

namespace boosts {

/// What the people of a mission drop while they build its rocket, once the player has launched one before.
class Pickups : public engine::Component {
public:
    void Setup(production::Mission& itsMission);

    void OnUpdate() override;

    /// Lets somebody drop something now.
    void Drop(const production::Worker& worker, const foundation::Number& load);

private:
    void Follow(production::BaseWorkArea& area);
    void Consider(const production::Worker& worker, const foundation::Number& load, int trip);
    void Pay(const Pickup& taken);

    engine::Ref<production::Mission> mission;
    std::array<engine::Ref<Pickup>, 24> items; // the oldest makes way for one more
    std::size_t next = 0;
    engine::Ref<engine::ParticleEmitter> burst; // where somebody takes a crate
};

} // namespace boosts
