#pragma once

#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"

namespace production {

/// The platform on rails that carries the rocket: it waits beside the tower until the first floor is open,
/// and takes the finished rocket to the launch pad.
class RocketTransport : public engine::Component {
public:
    static constexpr float TowerX = 4.75f;
    static constexpr float WaitingX = 17;
    static constexpr float PadX = 40;

    engine::Event<> OnDestinationReached;

    void OnCreate() override;

    void MoveToUnderConstructionPosition();
    /// Takes two seconds, fast then slow.
    void MoveToConstructionTower();
    bool HasReachedDestination() const { return !drive.IsRunning() && atTower; }
    void SetX(float x);

private:
    engine::Routine DriveToTower();

    engine::RoutineHandle drive;
    float driveStart = 0;
    bool atTower = true;
};

} // namespace production
