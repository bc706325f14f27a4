#pragma once

#include "engine/ui/painter.h"
#include "engine/ui/rect.h"

#include <string>

namespace engine::ui {

/// A picture from assets/pictures/.
class Picture : public Part {
public:
    /// Its path there, without ".png".
    std::string source;
    Colour tint;
    float radius = 0;
    /// Keeps this many pixels at each side unstretched.
    float stretch = 0;
    /// Leaves this much free around the picture.
    float inset = 0;
    Fill fill;
    /// Fills the whole element, cut where it is too long; else all of it is seen.
    bool cover = false;
    bool touch = false;

    static void Describe(auto& self, auto& fields)
    {
        fields("source", self.source);
        fields("tint", self.tint);
        fields("radius", self.radius);
        fields("stretch", self.stretch);
        fields("inset", self.inset);
        fields("fill", self.fill.way);
        fields("amount", self.fill.amount);
        fields("cover", self.cover);
        fields("touch", self.touch);
    }
    void Refresh() const { Area().MarkResized(); }

    void SetSource(std::string name);
    /// Shown in place of the own picture for as long as it is set.
    void SetOverride(std::string name);
    void SetAmount(float share);
    void SetTint(const Colour& to);
    const std::string& Shown() const { return overriding.empty() ? source : overriding; }

    float ContentWidth() const override;
    float ContentHeight(float forWidth) const override;
    void Draw(Painter& painter) const override;
    bool CatchesTouch() const override { return touch; }

private:
    std::string overriding;
};

bool ParseText(std::string_view text, Fill::Way& value);

} // namespace engine::ui
