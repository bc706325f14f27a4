#pragma once

#include "engine/scene/object.h"
#include "engine/ui/affine.h"

#include <optional>
#include <vector>

namespace tutorial {

/// What a bubble over the game had better not hide.
struct Crowd {
    /// Everything that can be read or tapped, apart from the guide's own things. With a popup: only what is
    /// on that.
    static Crowd Look(const engine::Object& guide, engine::Object* popup);

    /// How much of it lies under a place, in units squared. What is written counts most.
    float Under(const engine::ui::Bounds& place) const;

    std::vector<engine::ui::Bounds> texts;
    std::vector<engine::ui::Bounds> buttons;
};

/// The height, by its middle, at which a bubble hides the least. It stays near to where it would like to be,
/// and never lies over what the player needs: sooner there is none.
std::optional<float> FindHeight(const Crowd& crowd, const engine::ui::Bounds& bubble, engine::ui::Bounds room,
                                float wanted, const std::vector<engine::ui::Bounds>& needed);

} // namespace tutorial
