#pragma once

#include "engine/render/box.h"

#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

#include <array>

namespace engine {

/// The part of the world that a camera sees.
class Frustum {
public:
    explicit Frustum(const glm::mat4& viewProjection)
    {
        const glm::mat4 rows = glm::transpose(viewProjection);
        sides = {rows[3] + rows[0], rows[3] - rows[0], rows[3] + rows[1],
                 rows[3] - rows[1], rows[3] + rows[2], rows[3] - rows[2]};
    }

    bool Touches(const Box& box) const
    {
        if (box.IsEmpty()) {
            return false;
        }
        for (const glm::vec4& side : sides) {
            const glm::vec3 nearest(side.x > 0 ? box.high.x : box.low.x, side.y > 0 ? box.high.y : box.low.y,
                                    side.z > 0 ? box.high.z : box.low.z);
            if (glm::dot(glm::vec3(side), nearest) + side.w < 0) {
                return false;
            }
        }
        return true;
    }

private:
    std::array<glm::vec4, 6> sides;
};

} // namespace engine
