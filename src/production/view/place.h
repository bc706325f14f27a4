#pragma once

#include "core/hangar_id.h"
#include "engine/base/colour.h"

#include <string>
#include <vector>

namespace engine {
class Environment;
}

namespace production {

/// How the site of a hangar looks.
struct Place {
    std::string row;                 // the colours of all its models
    std::string site;                // the model of its surroundings
    std::vector<engine::Colour> sky; // from the horizon up
    engine::Colour fogColour;
    float fogStart = 50;
    float fogEnd = 420;
    bool stars = true;

    /// A season brings its own. Those that nobody has drawn yet look like the first one.
    static const Place& Of(core::HangarId hangar);

    void ApplyTo(engine::Environment& environment) const;

    static void Describe(auto& self, auto& fields)
    {
        fields("row", self.row);
        fields("site", self.site);
        fields("sky", self.sky);
        fields("fogColour", self.fogColour);
        fields("fogStart", self.fogStart);
        fields("fogEnd", self.fogEnd);
        fields("stars", self.stars);
    }
};

} // namespace production
