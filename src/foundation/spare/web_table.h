#pragma once

#include "engine/routine/routine.h"
#include "foundation/data/csv.h"

#include <functional>
#include <string>

namespace foundation {

/// Hands over the table at an address. A request that fails is logged and brings none.
engine::Routine ReadWebRequest(std::string url, std::function<void(CSV)> take);

} // namespace foundation
