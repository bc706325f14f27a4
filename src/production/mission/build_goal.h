#pragma once

namespace production {

/// From now on every hangar's record knows what its rockets take to be built, and seasonal ones their height.
/// Once, at start-up.
void ProvideBuildGoals();

} // namespace production
