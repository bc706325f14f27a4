#pragma once

#include "engine/base/colour.h"
#include "engine/scene/component.h"

#include <glm/vec3.hpp>

#include <vector>

namespace engine {

/// Lines drawn into the world for whoever looks for a fault.
class DebugLines final : public Component {
public:
    struct Line {
        glm::vec3 from;
        glm::vec3 to;
        Colour colour;
        double end;
        bool depthTest;
    };

    /// Shows it for that long, for one frame at least. Without the depth test it shines through everything.
    static void Add(const glm::vec3& from, const glm::vec3& to, const Colour& colour = {}, double seconds = 0,
                    bool depthTest = true);

    /// Those to be seen now.
    const std::vector<Line>& Lines();

    void OnEnable() override;
    void OnDisable() override;

private:
    std::vector<Line> lines;
};

} // namespace engine
