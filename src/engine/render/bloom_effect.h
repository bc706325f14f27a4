#pragma once

#include "engine/scene/component.h"

namespace engine {

/// Lets the bright parts of its camera's picture spill over their edges.
class BloomEffect : public Component {
public:
    float intensity = 1;
    int iterations = 4; ///< each one spreads the light twice as far
    float threshold = 1;
    float softThreshold = .5f;
    bool debug = false; ///< shows the spilt light alone

    static void Describe(auto& self, auto& fields)
    {
        fields("intensity", self.intensity);
        fields("iterations", self.iterations);
        fields("threshold", self.threshold);
        fields("softThreshold", self.softThreshold);
        fields("debug", self.debug);
    }
};

} // namespace engine
