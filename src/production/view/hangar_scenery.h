#pragma once

#include "engine/base/colour.h"
#include "engine/scene/component.h"
#include "production/view/actor_places.h"

#include <glm/vec3.hpp>

#include <functional>
#include <string>
#include <vector>

namespace production {

class BaseWorkArea;
class Mission;
struct Place;

/// What is built around the work areas: site, tower, shaft. What stands there follows from what is unlocked.
class HangarScenery : public engine::Component {
public:
    /// Before the work areas are set up, so that every worker gets a body.
    void Setup(Mission& itsMission);
    /// Shows what belongs to the present state; during play it springs up.
    void Refresh(bool animated);

    /// Tints a work area's rooms and the people in them; white is the ordinary light.
    void SetLight(const BaseWorkArea& area, const engine::Colour& light);

    /// Height of the tower's roof, where the elevator's machine stands.
    float MachineHeight() const;
    /// What stands on the roof.
    engine::Object& Top() const { return *top; }
    /// Where visitors rest and drive, and where crews float and dance. The floor counts for those who float.
    std::vector<ActorPlace> Places(Pastime pastime, int floor = 0) const;

private:
    struct Piece {
        engine::Ref<engine::Object> object;
        std::function<bool()> isSeen;
        engine::Ref<BaseWorkArea> area; // that it is a part of
    };

    engine::Object& Put(const std::string& model, const glm::vec3& at, std::function<bool()> isSeen,
                        const engine::Ref<BaseWorkArea>& area = {});
    void AddEaves(int floor, std::function<bool()> isSeen, const engine::Ref<BaseWorkArea>& area);
    void Celebrate(const BaseWorkArea& area);
    void AddRocketToCome(int storeys);
    void AddCraneDriver(engine::Object& deck);
    engine::Routine SpringUp(engine::Ref<engine::Object> object);
    /// With what springs up beneath it.
    engine::Routine Ride(engine::Ref<engine::Object> object, float height);
    /// Stays until what replaces it has come up.
    engine::Routine GiveWay(engine::Ref<engine::Object> object);
    int OpenStoreys() const; ///< the lowest stands before anybody works there
    bool HasTower() const;

    engine::Ref<Mission> mission;
    const Place* place = nullptr;
    std::vector<Piece> pieces;
    engine::Ref<engine::Object> top;
    engine::Ref<engine::Object> machine;
};

} // namespace production
