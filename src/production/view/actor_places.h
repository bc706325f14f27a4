#pragma once

#include <glm/vec3.hpp>

#include <vector>

namespace production {

/// What somebody does in a hangar who doesn't work there.
enum class Pastime {
    Rest,  ///< sits on the ground, beside the tower
    Drive, ///< crosses the whole picture above the roof
    Float, ///< hangs in a floor without weight
    Dance, ///< on the deliverers' storey
};

struct ActorPlace {
    glm::vec3 at;         // above the storey's ground, or above the roof
    bool fromLeft = true; ///< the side on which one comes and goes
};

/// Every place of that kind; HangarScenery::Places puts them into the hangar. Whoever visits or is upset has
/// his place in this list, so that it can be changed together with the scenery.
const std::vector<ActorPlace>& PlacesFor(Pastime pastime);

} // namespace production
