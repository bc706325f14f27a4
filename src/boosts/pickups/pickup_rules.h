#pragma once

#include "foundation/settings/tuning.h"

#include <glm/vec2.hpp>

namespace production {
class BaseWorkArea;
}

namespace boosts {

/// What the people of a work area lose on their way, and how often.
struct PickupRules {
    float chance = foundation::Settings::DropItemSettings::Probability;
    float firstTripChance = foundation::Settings::DropItemSettings::FirstTripProbability;
    float cashChance = foundation::Settings::DropItemSettings::HardCurrencyProbability;
    /// The least and the most that a crate pays, in loads.
    glm::vec2 prize = foundation::Settings::DropItemSettings::PrizeMultiplier;
    float seconds = foundation::Settings::DropItemSettings::Lifetime;
    float scale = foundation::Settings::DropItemSettings::ItemScale;

    /// With what research and the leader's boost add.
    static PickupRules Of(const production::BaseWorkArea& area);

    /// Whether somebody loses something at the end of a trip; his first has the number 0. A large crew
    /// doesn't litter the floor.
    float ChanceOn(int trip, int crewSize) const;
};

} // namespace boosts
