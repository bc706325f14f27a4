#pragma once

#include "engine/scene/component.h"

#include <glm/vec2.hpp>

namespace ui {

/// Shows a row larger where what it stands in is higher than usual:
///
///     <Button height="324" grow="1"><Row grow="1"><LargerWithRoom usual="324"/> … </Row></Button>
class LargerWithRoom : public engine::Component {
public:
    float usual = 1; ///< height of what the row stands in
    float most = 1.2f;

    static void Describe(auto& self, auto& fields)
    {
        fields("usual", self.usual);
        fields("most", self.most);
    }

    // The screen may change its size at any time.
    void OnPresent() override;

private:
    glm::vec2 fitted{0};
};

} // namespace ui
