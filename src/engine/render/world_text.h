#pragma once

#include "engine/base/colour.h"
#include "engine/scene/component.h"
#include "engine/text/paragraph.h"

#include <string>

namespace engine {

/// A text in the world: numbers on signs, income that rises from a worker. It is centred on its object and
/// lies in the object's x and y; in a mirrored object it still reads the right way round. Takes the mark-up
/// of all texts but pictures and links.
class WorldText : public Component {
public:
    WorldText() = default;
    /// `letterSize` is the font's size in the object's units.
    WorldText(const std::string& markup, float letterSize, const Colour& textColour = {});

    void SetText(const std::string& markup);
    const std::string& Text() const { return text; }
    void SetSize(float letterSize);
    /// In the object's units.
    float Width() const { return placed.width; }

    Colour colour;
    /// A dark rim around the letters that keeps them legible over anything, from 0 to 1.
    float rim = 0;
    bool visible = true;

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class TextPainter;

    void Layout();

    std::string text;
    float size = 1;
    text::Paragraph paragraph;
    text::Paragraph::Placed placed;
};

} // namespace engine
