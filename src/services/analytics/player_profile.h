#pragma once

#include <string_view>
#include <utility>
#include <vector>

namespace core {
struct AnalyticsModel;
}

namespace services {

/// What kind of player this is, by what he has done so far: pairs of a property and its value.
using PlayerProfile = std::vector<std::pair<std::string_view, std::string_view>>;

PlayerProfile ProfileOf(const core::AnalyticsModel& statistics, int rocketsLaunched);

} // namespace services
