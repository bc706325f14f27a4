#pragma once

#include "engine/render/picture_effect.h"

#include <memory>

namespace engine {

class BloomPainter;

/// Lets the bright parts of its camera's picture spill over their edges.
class BloomEffect : public PictureEffect {
public:
    BloomEffect();
    ~BloomEffect() override;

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

    void Draw(glm::ivec2 size) override;

private:
    std::unique_ptr<BloomPainter> painter; // made for the first picture
};

} // namespace engine
