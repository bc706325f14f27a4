#pragma once

#include "core/types/hangar_id.h"
#include "engine/base/event.h"

#include <vector>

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

    /// Where the player is called to: not to the hangar on screen, and nowhere from a season.
    static std::vector<core::HangarId> CallsForHelp();

private:
    static void Warn();
    engine::Object* NearestUfoPlace() const;

    UniverseMap& map;
    engine::Subscriptions subscriptions;
};

} // namespace ui
