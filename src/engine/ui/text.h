#pragma once

#include "engine/text/paragraph.h"
#include "engine/ui/layout.h"
#include "engine/ui/rect.h"

#include <cstdint>
#include <functional>
#include <limits>
#include <string>
#include <string_view>

namespace engine::ui {

/// A text with mark-up (see text::Paragraph), in a plain or an outlined look.
class Text : public Part {
public:
    std::string text;
    /// Names a translated text to show instead; it changes with the language.
    std::string term;
    /// Off for what people wrote, such as names: it is shown letter by letter.
    bool markup = true;
    text::Weight font = text::Weight::Bold;
    float size = 32;
    Colour colour;
    /// Width of the outline around the letters, in the colour of the element's ink.
    float outline = 0;
    /// How far below the letters their hard shadow lies.
    float shadow = 0;
    Align align = Align::Start;
    Align upright = Align::Centre;
    bool wrap = false;
    float lineHeight = 1.25f;
    /// Gets smaller down to this size before it runs out of its element; 0: never.
    float smallest = 24;

    static void Describe(auto& self, auto& fields)
    {
        fields("text", self.text);
        fields("term", self.term);
        fields("markup", self.markup);
        fields("font", self.font);
        fields("size", self.size);
        fields("colour", self.colour);
        fields("outline", self.outline);
        fields("shadow", self.shadow);
        fields("align", self.align);
        fields("upright", self.upright);
        fields("wrap", self.wrap);
        fields("lineHeight", self.lineHeight);
        fields("smallest", self.smallest);
    }
    /// After changing one of the fields.
    void Refresh();

    void SetText(std::string_view to);
    void SetColour(const Colour& to);
    /// What is seen: without mark-up.
    const std::string& Shown() const;
    /// Shows the first letters only, without moving any.
    void SetVisibleCharacters(std::uint32_t count);
    std::uint32_t Characters() const;
    /// Even at its smallest it doesn't fit its element.
    bool IsCut() const;
    /// The link at a point of the canvas; empty where there is none.
    std::string LinkAt(glm::vec2 onCanvas) const;

    /// Finds the text of a term. Call `Retranslate` after the language has changed.
    static std::function<std::string(const std::string& term)>& Translation();
    static void Retranslate();

    void OnEnable() override;
    float ContentWidth() const override;
    float ContentHeight(float forWidth) const override;
    bool GivesWay() const override { return wrap || smallest > 0; }
    void Draw(Painter& painter) const override;

private:
    const text::Paragraph& Words() const;
    /// The lines as they lie in an area of that size.
    const text::Paragraph::Placed& Placed(glm::vec2 area) const;
    /// Ends a line that is too long with an ellipsis.
    void Shorten(float width) const;
    glm::vec2 LineStart(const text::TextLine& line, glm::vec2 area) const;

    mutable text::Paragraph words;
    mutable bool stale = true;
    mutable text::Paragraph::Placed placed;
    mutable glm::vec2 placedFor{-1};
    std::uint32_t visible = std::numeric_limits<std::uint32_t>::max();
    int language = 0;
};

} // namespace engine::ui

namespace engine::text {
/// "bold" or "black".
bool ParseText(std::string_view text, Weight& value);
} // namespace engine::text
