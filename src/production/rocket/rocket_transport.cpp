#include "production/rocket/rocket_transport.h"

#include "engine/animation/easing.h"
#include "engine/scene/object.h"

#include <glm/common.hpp>

namespace production {

void RocketTransport::OnCreate()
{
    SetX(TowerX);
}

void RocketTransport::SetX(float x)
{
    glm::vec3 place = Owner().Position();
    place.x = x;
    Owner().SetPosition(place);
}

void RocketTransport::MoveToUnderConstructionPosition()
{
    drive.Stop();
    atTower = false;
    SetX(WaitingX);
    OnDestinationReached();
}

void RocketTransport::MoveToConstructionTower()
{
    drive.Stop();
    driveStart = Owner().Position().x;
    drive = Start(DriveToTower());
}

engine::Routine RocketTransport::DriveToTower()
{
    co_await engine::During{
        2, [this](float share) { SetX(glm::mix(driveStart, TowerX, engine::ease::OutSine(share))); }};
    atTower = true;
    OnDestinationReached();
}

} // namespace production
