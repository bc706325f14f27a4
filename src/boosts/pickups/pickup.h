#pragma once

#include "boosts/pickups/pickup_rules.h"
#include "engine/scene/component.h"
#include "engine/ui/touch.h"
#include "foundation/number/number.h"

#include <glm/vec3.hpp>

namespace engine {
class ModelRenderer;
class Sprite;
} // namespace engine

namespace boosts {

/// A crate, a canister or a bundle of cash that somebody has dropped. It hops out of his hands, waits for the
/// player's finger for a while, and vanishes. Used again and again.
class Pickup : public engine::Component, public engine::input::TouchHandler {
public:
    enum class Kind { Crate, Fuel, Cash };

    engine::Event<Pickup&> OnTaken;

    void OnCreate() override;
    void Drop(Kind what, const glm::vec3& from, const foundation::Number& itsLoad,
              const PickupRules& itsRules);
    /// Also for a finger that only slides over it.
    void Take();
    void OnPress(engine::input::Touch&) override { Take(); }

    Kind What() const { return kind; }
    /// What whoever dropped it was carrying.
    const foundation::Number& Load() const { return load; }
    const PickupRules& Rules() const { return rules; }

private:
    engine::Routine Wait(glm::vec3 from, glm::vec3 to);
    engine::Routine Vanish(double seconds);
    void Pose(float grown, float squashed = 0);

    engine::Ref<engine::ModelRenderer> model;
    engine::Ref<engine::Sprite> glow;
    engine::RoutineHandle life;
    Kind kind = Kind::Crate;
    foundation::Number load;
    PickupRules rules;
    float scale = 1;
    bool isTaken = true;
};

} // namespace boosts
