#pragma once

#include "engine/base/event.h"

namespace engine {
class Object;
}

namespace ui {

class UniverseMap;

/// Shows on the map, and on its tab, where an incident waits for the player, and lets the saucer come by
/// there.
class MapSurprises {
public:
    explicit MapSurprises(UniverseMap& universe);

private:
    void Warn() const;
    engine::Object* NearestUfoPlace() const;

    UniverseMap& map;
    engine::Subscriptions subscriptions;
};

} // namespace ui
