#pragma once

#include "core/types/workstation.h"
#include "engine/base/event.h"
#include "engine/scene/component.h"

#include <array>

namespace production {

class BaseWorkArea;
class Mission;

/// Tells which upgrade would help the hangar most: the elevator's while floors run dry, the deliverer's too
/// if he can't keep up with the elevator, the floors' while neither of them holds the rest back.
class Bottlenecks : public engine::Component {
public:
    engine::Event<core::Workstation, bool> OnBottleneckStateChanged;

    /// After the work areas have been set up.
    void Follow(Mission& itsMission);
    bool IsBottlenecking(core::Workstation station) const { return flags[static_cast<std::size_t>(station)]; }

private:
    void HandleElevatorCycle();
    void Set(core::Workstation station, bool bottlenecking);

    engine::Ref<Mission> mission;
    std::array<bool, 3> flags{};  // by Workstation
    bool waitingNextCycle = true; // the elevator may have come too late just once
};

} // namespace production
