#include "production/crews/bottlenecks.h"

#include "production/crews/work_areas.h"
#include "production/crews/work_bench.h"
#include "production/mission/mission.h"

#include <algorithm>
#include <utility>

namespace production {

using enum core::Workstation;

void Bottlenecks::Follow(Mission& itsMission)
{
    mission = itsMission;
    subscriptions += itsMission.elevator->OnWorkCycleCompleted.Subscribe([this] { HandleElevatorCycle(); });
    subscriptions += itsMission.elevator->OnLevelUpgrade.Subscribe([this](int) { Set(Elevator, false); });
    subscriptions += itsMission.deliverer->OnLevelUpgrade.Subscribe([this](int) { Set(Deliverer, false); });
}

void Bottlenecks::HandleElevatorCycle()
{
    const bool isDry = std::ranges::any_of(mission->engineers, [](const auto& floor) {
        return !floor->IsLocked() && floor->WorkBenchSource()->IsEmpty();
    });
    if (!isDry) {
        Set(Elevator, false);
    } else if (!std::exchange(waitingNextCycle, false)) {
        Set(Elevator, true);
    }
}

void Bottlenecks::Set(core::Workstation station, bool bottlenecking)
{
    if (std::exchange(flags[static_cast<std::size_t>(station)], bottlenecking) == bottlenecking) {
        return;
    }
    OnBottleneckStateChanged(station, bottlenecking);
    if (station == Platform) {
        return;
    }
    if (station == Elevator && !bottlenecking) {
        Set(Deliverer, false);
    } else if (station == Elevator &&
               mission->elevator->TechPerSecond() > mission->deliverer->TechPerSecond()) {
        Set(Deliverer, true);
    } else if (station == Deliverer && !bottlenecking) {
        waitingNextCycle = true;
        Set(Elevator, false);
    }
    Set(Platform, !IsBottlenecking(Elevator) && !IsBottlenecking(Deliverer));
}

} // namespace production
