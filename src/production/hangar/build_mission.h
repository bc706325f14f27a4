#pragma once

namespace production {

class Mission;

/// Lays out the hangar, as high as the mission's level. The objectives must know their state.
void BuildMission(Mission& mission);

} // namespace production
