#pragma once

#include "engine/ui/look.h"
#include "engine/ui/rect.h"

namespace engine::ui {

/// A rounded box: panels, cards, rows, badges, and the body of buttons.
class Box : public Part {
public:
    BoxLook look;
    /// Off for a box that fingers reach through.
    bool touch = true;

    static void Describe(auto& self, auto& fields)
    {
        fields("face", self.look.face);
        fields("radius", self.look.radius);
        fields("border", self.look.border);
        fields("edge", self.look.edge);
        fields("lip", self.look.lip);
        fields("lipColour", self.look.lipColour);
        fields("highlight", self.look.highlight);
        fields("shadow", self.look.shadow);
        fields("sweep", self.look.sweep);
        fields("touch", self.touch);
    }
    void Refresh() const { MarkChanged(); }

    void Draw(Painter& painter) const override;
    bool CatchesTouch() const override { return touch; }
};

} // namespace engine::ui
