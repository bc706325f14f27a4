#pragma once

#include "core/floor.h"
#include "foundation/number/number.h"

#include <memory>
#include <span>

namespace production {

class HangarContext;

inline constexpr float FloorHeight = 4;

// Puts up the work areas with their benches and lanes, one above the other, and joins them. Nobody works
// before they are set up.
void LayOutChain(HangarContext& hangar, int floorCount);

// Starts the work from the saved records. There must be one for each floor.
void SetUpChain(HangarContext& hangar, core::Floor& deliverer, core::Floor& elevator,
                std::span<const std::shared_ptr<core::Floor>> floors);

// What full crews at the present levels bring in per second: as much as the slowest link lets through.
foundation::Number PredictIncome(const HangarContext& hangar);

} // namespace production
