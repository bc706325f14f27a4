#pragma once

#include "core/types/hangar_id.h"
#include "engine/base/colour.h"

#include <string>
#include <vector>

namespace engine {
class Environment;
}

namespace production {

/// How the site of a hangar looks.
struct Place {
    std::string row;                      // the colours of all its models
    std::string crew;                     // how crews without a leader dress there; empty for the usual way
    std::string site;                     // the model of its surroundings
    std::string eaves;                    // and of what hangs under each storey's edge
    std::string crane;                    // beside the rocket's tip
    std::string rocketTip = "rocket_tip"; // the nose of its rockets
    std::string rocketFoot = "rocket_foot";
    int firstRoom = 1;               // which furniture its lowest floor has; the others follow
    std::vector<engine::Colour> sky; // from the horizon up
    engine::Colour fogColour;
    float fogStart = 50;
    float fogEnd = 420;
    bool stars = true;
    engine::Colour light;                                // of the sun there; white for the usual one
    engine::Colour shade;                                // of what fills the shadows; the same
    engine::Colour edge = engine::Colour::Hex(0x6973C4); // shines on everything from behind

    /// A season brings its own. Those that nobody has drawn yet look like the first one.
    static const Place& Of(core::HangarId hangar);

    void ApplyTo(engine::Environment& environment) const;

    static void Describe(auto& self, auto& fields)
    {
        fields("row", self.row);
        fields("crew", self.crew);
        fields("site", self.site);
        fields("eaves", self.eaves);
        fields("crane", self.crane);
        fields("rocketTip", self.rocketTip);
        fields("rocketFoot", self.rocketFoot);
        fields("firstRoom", self.firstRoom);
        fields("sky", self.sky);
        fields("fogColour", self.fogColour);
        fields("fogStart", self.fogStart);
        fields("fogEnd", self.fogEnd);
        fields("stars", self.stars);
        fields("light", self.light);
        fields("shade", self.shade);
        fields("edge", self.edge);
    }
};

} // namespace production
