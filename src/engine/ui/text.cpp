#include "engine/ui/text.h"

#include "engine/scene/world.h"
#include "engine/ui/painter.h"

#include <algorithm>

namespace engine::text {

bool ParseText(std::string_view text, Weight& value)
{
    value = text == "black" ? Weight::Black : Weight::Bold;
    return text == "black" || text == "bold";
}

} // namespace engine::text

namespace engine::ui {

namespace {
int currentLanguage = 0;
}

std::function<std::string(const std::string&)>& Text::Translation()
{
    static std::function<std::string(const std::string&)> translate;
    return translate;
}

void Text::Retranslate()
{
    ++currentLanguage;
    for (const auto& scene : World::Current().Scenes()) {
        for (Text* text : scene->FindAll<Text>(false)) {
            text->OnEnable();
        }
    }
}

void Text::OnEnable()
{
    if (!term.empty() && language != currentLanguage) {
        Refresh();
    }
    language = currentLanguage;
    Part::OnEnable();
}

void Text::Refresh()
{
    stale = true;
    placedFor.x = -1;
    Area().MarkResized();
}

void Text::SetText(std::string_view to)
{
    if (text != to || !term.empty()) {
        text = to;
        term.clear();
        Refresh();
    }
}

void Text::SetColour(const Colour& to)
{
    if (colour != to) {
        colour = to;
        MarkChanged();
    }
}

void Text::SetVisibleCharacters(std::uint32_t count)
{
    visible = count;
    MarkChanged();
}

const text::Paragraph& Text::Words() const
{
    if (stale) {
        stale = false;
        const bool translated = !term.empty() && Translation();
        words = !markup ? text::Paragraph::Plain(text, font)
                        : text::Paragraph(translated ? Translation()(term) : text, font, size);
    }
    return words;
}

std::uint32_t Text::Characters() const
{
    return Words().Characters();
}

const std::string& Text::Shown() const
{
    return Words().Letters();
}

float Text::ContentWidth() const
{
    return Words().Width() * size;
}

float Text::ContentHeight(float forWidth) const
{
    return wrap ? Words().Place(size, forWidth, lineHeight).height
                : Words().Place(size, 1e6f, lineHeight).height;
}

const text::Paragraph::Placed& Text::Placed(glm::vec2 area) const
{
    if (placedFor == area) {
        return placed;
    }
    placedFor = area;
    const text::Paragraph& all = Words();
    const float width = wrap ? area.x : 1e6f;
    const auto fits = [&] {
        return placed.width <= area.x + 0.5f && (!wrap || placed.height <= area.y + 0.5f);
    };
    float reduced = size;
    placed = all.Place(size, width, lineHeight);
    if (smallest > 0 && !fits()) {
        if (!wrap) {
            reduced = std::max(smallest, size * area.x / placed.width);
            placed = all.Place(std::min(reduced, size), width, lineHeight);
        }
        while (wrap && !fits() && reduced > smallest) {
            reduced = std::max(smallest, reduced - 2);
            placed = all.Place(reduced, width, lineHeight);
        }
        Shorten(area.x);
    }
    if (wrap && placed.lines.size() > 1) {
        placed = all.Place(reduced, all.EvenWidth(reduced, width), lineHeight);
    }
    return placed;
}

bool Text::IsCut() const
{
    const glm::vec2 area = Area().Size();
    const text::Paragraph::Placed& seen = Placed(area);
    const std::size_t whole = Words().Place(size, wrap ? area.x : 1e6f, lineHeight).glyphs.size();
    return seen.width > area.x + 0.5f || (wrap && seen.height > area.y + 0.5f) ||
           (!wrap && seen.glyphs.size() != whole);
}

void Text::Shorten(float width) const
{
    if (placed.lines.size() != 1 || placed.glyphs.empty() || placed.width <= width + 0.5f) {
        return;
    }
    const float drawn = placed.glyphs.front().size;
    const text::Paragraph::Placed dots = text::Paragraph::Plain("…", font).Place(drawn, 1e6f, 1);
    float end = placed.width;
    while (!placed.glyphs.empty() && end + dots.width > width) {
        end = placed.glyphs.back().x;
        placed.glyphs.pop_back();
    }
    for (text::PlacedGlyph dot : dots.glyphs) {
        dot.x += end;
        dot.y = placed.lines.front().y;
        placed.glyphs.push_back(dot);
    }
    placed.width = placed.lines.front().width = end + dots.width;
}

glm::vec2 Text::LineStart(const text::TextLine& line, glm::vec2 area) const
{
    const auto begin = [](Align how, float free) {
        return how == Align::Centre ? free / 2 : how == Align::End ? free : 0;
    };
    return {begin(align, area.x - line.width), area.y - begin(upright, area.y - placed.height)};
}

std::string Text::LinkAt(glm::vec2 onCanvas) const
{
    const Affine here = Area().ToCanvas();
    if (!here.IsInvertible()) {
        return {};
    }
    const glm::vec2 point = here.Inverse() * onCanvas;
    const glm::vec2 area = Area().Size();
    const auto& lines = Placed(area).lines;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const glm::vec2 start = LineStart(lines[i], area);
        const std::size_t end = i + 1 < lines.size() ? lines[i + 1].firstGlyph : placed.glyphs.size();
        for (std::size_t at = lines[i].firstGlyph; at < end; ++at) {
            const text::PlacedGlyph& glyph = placed.glyphs[at];
            const int link = words.Looks()[static_cast<std::size_t>(glyph.look)].link;
            const float right = at + 1 < end ? placed.glyphs[at + 1].x : lines[i].width;
            const glm::vec2 pen = start + glm::vec2(glyph.x, glyph.y);
            if (link >= 0 && point.x >= pen.x && point.x < start.x + right &&
                point.y >= pen.y - glyph.size * 0.3f && point.y < pen.y + glyph.size) {
                return words.Links()[static_cast<std::size_t>(link)];
            }
        }
    }
    return {};
}

void Text::Draw(Painter& painter) const
{
    const glm::vec2 area = Area().SettledSize();
    const text::Paragraph::Placed& lines = Placed(area);
    const auto each = [&](auto draw) {
        std::size_t at = 0;
        for (std::size_t i = 0; i < lines.lines.size(); ++i) {
            const glm::vec2 start = LineStart(lines.lines[i], area);
            const std::size_t end =
                i + 1 < lines.lines.size() ? lines.lines[i + 1].firstGlyph : lines.glyphs.size();
            for (; at < end && lines.glyphs[at].character < visible; ++at) {
                const text::PlacedGlyph& glyph = lines.glyphs[at];
                draw(glyph, words.Looks()[static_cast<std::size_t>(glyph.look)],
                     start + glm::vec2(glyph.x, glyph.y));
            }
        }
    };
    const auto outlineOf = [&](const text::PlacedGlyph& glyph, const text::Look& look, glm::vec2 pen) {
        if (look.sprite.empty()) {
            const float scale = glyph.size / size;
            painter.Glyph(glyph.face, glyph.glyph, pen,
                          {glyph.size, look.italic, painter.brush.ink, outline * scale, shadow * scale});
        }
    };
    const auto letter = [&](const text::PlacedGlyph& glyph, const text::Look& look, glm::vec2 pen) {
        if (look.sprite.empty()) {
            painter.Glyph(glyph.face, glyph.glyph, pen,
                          {glyph.size, look.italic, look.colour.value_or(colour), 0, 0});
        } else {
            // Centred on the height of capital letters
            const float side = glyph.size * 1.15f;
            painter.Picture(painter.FindPicture(look.sprite),
                            pen + glm::vec2(0, glyph.size * 0.365f - side / 2), glm::vec2(side), {});
        }
    };
    painter.DrawWhole([&] {
        if (outline > 0) { // all outlines lie beneath all letters
            each(outlineOf);
        }
        each(letter);
    });
}

} // namespace engine::ui
