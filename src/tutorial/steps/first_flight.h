#pragma once

#include "core/types/hangar_id.h"
#include "tutorial/guide.h"

// From the first hello to the first rocket, and the floor after it.
namespace tutorial {

/// Beside the others, until the first launch: nobody has to choose before he knows what for.
engine::Routine ShowButtonsOneByOne(Guide& guide);

/// On the map: a little rocket flies there from the first hangar.
engine::Routine ShowWayTo(core::HangarId place);

engine::Routine GreetPlayer(Guide& guide);
engine::Routine EnterFirstHangar(Guide& guide);
engine::Routine HireDeliverer(Guide& guide);
engine::Routine HireElevator(Guide& guide);
engine::Routine HireEngineer(Guide& guide);
engine::Routine ShowBuildGoal(Guide& guide);
engine::Routine UpgradePlatform(Guide& guide);
engine::Routine BuyPayload(Guide& guide);
engine::Routine LaunchFirstRocket(Guide& guide);
engine::Routine ShowProgress(Guide& guide);
engine::Routine OpenNextFloor(Guide& guide);

} // namespace tutorial
