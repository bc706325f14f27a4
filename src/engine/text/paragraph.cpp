/*
 * Turns a string with mark-up into a row of measured items, and breaks that row into lines for a
 * given width. The constructor walks the tags with a Reader, stores a Look for a run of text or a
 * picture, and has Append shape the run and note where a line may end. Advances are kept as shares
 * of the text's size, so one paragraph can be placed at several sizes without being shaped again.
 * EndOfLine alone decides where a line ends; CountLines, CountTorn, EvenWidth and Place go through
 * it, so that counting and placing follow the same rules.
 */
#include "engine/text/paragraph.h"

#include "engine/data/fields.h"
#include "engine/text/utf8.h"

#include <algorithm>

namespace engine::text {

namespace {

// Times the size of the look around it: where that is 2, a picture is 2.3 wide.
constexpr float SpriteSize = 1.15f;
constexpr float Rounding = 1e-3f; // a line that fits exactly does fit
// The share of its width that a line keeps when it ends with a phrase, not in the middle of one.
constexpr float FullEnough = .6f;

/// Scripts that are written without spaces: a line may end after any letter.
bool IsIdeographic(char32_t c)
{
    // U+3000 stays outside these ranges, because Append treats it as a space.
    return (c >= 0x3040 && c <= 0x30FF) || (c >= 0x3400 && c <= 0x9FFF) || (c >= 0xFF01 && c <= 0xFF60) ||
           (c >= 0x3001 && c <= 0x3020);
}

/// These never begin a line.
bool ClingsToTheWordBefore(char32_t c)
{
    constexpr std::u32string_view clinging =
        U"、。，．・：；！？）」』】〕〉》ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ!?,.:;)%";
    return clinging.find(c) != std::u32string_view::npos;
}

/// Whether one would take a breath here in Japanese: after a mark, or where particles and endings are over.
bool BeginsPhrase(char32_t before, char32_t c)
{
    constexpr std::u32string_view marks = U"、。！？」）";
    constexpr std::u32string_view endings = U"うかがくぐずたてでとどなにねのはばへもやよらるをん";
    const auto isHiragana = [](char32_t letter) { return letter >= 0x3041 && letter <= 0x309F; };
    if (marks.find(before) != std::u32string_view::npos) {
        return true;
    }
    // Without a mark, a phrase begins only where hiragana gives way to something else: in 私は本 a
    // break before 本 counts, since は is among the endings, but one before は doesn't.
    if (!isHiragana(before) || isHiragana(c)) {
        return false;
    }
    // Compounds such as 打ち上げ have other letters between their halves.
    const bool isKatakana = c >= 0x30A0 && c <= 0x30FF;
    return isKatakana || endings.find(before) != std::u32string_view::npos;
}

std::string_view Unquoted(std::string_view value)
{
    // A lone quote or an unequal pair stays part of the value.
    if (value.size() >= 2 && (value.front() == '"' || value.front() == '\'') &&
        value.back() == value.front()) {
        return value.substr(1, value.size() - 2);
    }
    return value;
}

/// Reads mark-up; keeps the looks that are open.
class Reader {
public:
    // The bottom entry has no name and Close never removes it, so Current has a look to return
    // even after surplus end tags.
    Reader(Weight weight, float textSize) : size(textSize) { open.push_back({"", {.weight = weight}}); }

    const Look& Current() const { return open.back().look; }

    /// False when this isn't mark-up but text. `sprite` is set for a picture.
    bool Read(std::string_view tag, std::vector<std::string>& links, std::string& sprite)
    {
        if (tag.starts_with('/')) {
            return Close(tag.substr(1));
        }
        const std::size_t end = tag.find_first_of("= ");
        const std::string_view name = tag.substr(0, end);
        const std::size_t equals = tag.find('=');
        const std::string_view value =
            equals == std::string_view::npos ? std::string_view() : Unquoted(tag.substr(equals + 1));
        Look look = Current();
        if (tag == "b") {
            look.weight = Weight::Black;
        } else if (tag == "i") {
            look.italic = true;
        } else if (name == "size" && !value.empty()) {
            const bool share = value.ends_with('%');
            float number = 0;
            // Zero, negative numbers and NaN are refused too, and the tag then stays in the text
            // as it was written.
            if (!engine::ParseText(share ? value.substr(0, value.size() - 1) : value, number) ||
                !(number > 0)) {
                return false;
            }
            // A percentage multiplies the size that is open: 50% inside 50% gives 0.25. A plain
            // number ignores it: 30 in a text of size 20 gives 1.5.
            look.size = share ? look.size * number / 100 : number / size;
        } else if (name == "color") {
            Colour colour;
            if (!ParseText(value, colour)) {
                return false;
            }
            look.colour = colour;
        } else if (name == "link" && !value.empty()) {
            // Taken before the link is added, so it is the index the link is about to get.
            look.link = static_cast<int>(links.size());
            links.emplace_back(value);
        } else if (name == "sprite" && !value.empty()) {
            // A picture opens no look, so it needs no end tag.
            sprite = value;
            return true;
        } else {
            return false;
        }
        open.push_back({std::string(name), std::move(look)});
        return true;
    }

private:
    struct Open {
        std::string name;
        Look look;
    };

    bool Close(std::string_view name)
    {
        // The innermost tag of that name closes, along with whatever was opened after it: ending b
        // in "b, i, text" ends the italics as well.
        for (std::size_t i = open.size() - 1; i > 0; --i) {
            if (open[i].name == name) {
                open.resize(i);
                return true;
            }
        }
        return false;
    }

    std::vector<Open> open;
    float size;
};

} // namespace

Paragraph::Paragraph(std::string_view markup, Weight weight, float size)
{
    Reader reader(weight, size);
    const auto flush = [&](std::string_view piece) {
        if (!piece.empty()) {
            // Append gives its items the index of the last look, so the look must be stored first.
            looks.push_back(reader.Current());
            Append(piece, reader.Current().weight);
        }
    };
    std::size_t begin = 0;
    for (std::size_t at = markup.find('<'); at != std::string_view::npos; at = markup.find('<', at + 1)) {
        const std::size_t end = markup.find('>', at);
        if (end == std::string_view::npos) {
            break;
        }
        // A look must be finished before the tag changes it, but only if this is a tag.
        Reader changed = reader;
        std::string sprite;
        if (!changed.Read(markup.substr(at + 1, end - at - 1), links, sprite)) {
            // `begin` stays where it was, so the refused bracket goes out with the next piece. The
            // search resumes right behind it, as a real tag may start before the same closing
            // bracket.
            continue;
        }
        flush(markup.substr(begin, at - begin));
        reader = std::move(changed);
        begin = end + 1;
        at = end;
        if (!sprite.empty()) {
            // The sprite's name is kept in the look, so a picture gets one of its own. It counts
            // as one character, and a line may end before it.
            Look look = reader.Current();
            look.sprite = sprite;
            const float advance = SpriteSize * look.size;
            looks.push_back(std::move(look));
            items.push_back(
                {{}, advance, characters++, static_cast<std::int16_t>(looks.size() - 1), false, false, true});
        }
    }
    flush(markup.substr(std::min(begin, markup.size())));
    Measure();
}

Paragraph Paragraph::Plain(std::string_view text, Weight weight)
{
    Paragraph paragraph;
    // An empty text gets no look and no items, so IsEmpty holds.
    if (!text.empty()) {
        paragraph.looks.push_back({.weight = weight});
        paragraph.Append(text, weight);
        paragraph.Measure();
    }
    return paragraph;
}

void Paragraph::Measure()
{
    float line = 0;
    for (const Item& item : items) {
        // Spaces at the end of a line count here, while the line widths in Place leave them out.
        line = item.newLine ? 0 : line + item.advance;
        naturalWidth = std::max(naturalWidth, line);
    }
}

void Paragraph::Append(std::string_view piece, Weight weight)
{
    const auto look = static_cast<std::int16_t>(looks.size() - 1);
    const float scale = looks.back().size;
    // Both values carry over from the piece before: a tag between two words keeps the break, and a
    // tag inside a word doesn't make one.
    bool afterBreak = !items.empty() && items.back().space;
    char32_t before = LastCharacter(letters);
    // One glyph may stand for several letters.
    const auto lettersBefore = [&](std::size_t end) {
        // Counts the bytes that don't continue a UTF-8 character: あ has three bytes but counts
        // once.
        return static_cast<std::uint32_t>(
            std::ranges::count_if(piece.substr(0, end), [](char c) { return (c & 0xC0) != 0x80; }));
    };
    for (const ShapedGlyph& shaped : Fonts::Get().Shape(piece, weight)) {
        std::size_t next = shaped.start;
        const char32_t character = NextCharacter(piece, next);
        const bool space = character == ' ' || character == '\n' || character == '\t' || character == 0x3000;
        const bool isCounted = before >= '0' && before <= '9'; // 3回
        // A space never starts a line; it stays at the end of the one before. `before` is 0 only
        // where no letter came earlier, and there is nothing to break there.
        const bool mayBreak =
            !space && (afterBreak || ((IsIdeographic(character) || IsIdeographic(before)) &&
                                      !ClingsToTheWordBefore(character) && !isCounted && before != 0));
        items.push_back({shaped, character == '\n' ? 0 : shaped.advance * scale,
                         characters + lettersBefore(shaped.start), look, space, character == '\n', mayBreak,
                         mayBreak && (afterBreak || BeginsPhrase(before, character))});
        // U+200B allows a break after it without being a space.
        afterBreak = space || character == 0x200B;
        before = character;
    }
    // Counted from the letters, not the glyphs, so the numbers stay right where several letters
    // share a glyph.
    characters += lettersBefore(piece.size());
    letters += piece;
}

// Returns the index behind the line's last item. A line break isn't consumed: the caller has to
// step over it, or it would get the same index again and never move on.
std::size_t Paragraph::EndOfLine(std::size_t first, float widest) const
{
    std::size_t end = first;
    std::size_t lastBreak = first;
    std::size_t lastPhrase = first;
    float length = 0;
    while (end < items.size() && !items[end].newLine) {
        if (items[end].mayBreakBefore && end > first) {
            lastBreak = end;
            // `length` doesn't include this item yet. With `widest` 10, a phrase starting at 7 is
            // preferred to a later break at 9; one starting at 5 is not, as it would leave the
            // line less than 0.6 full.
            if (items[end].beginsPhrase && length >= widest * FullEnough) {
                lastPhrase = end;
            }
        }
        length += items[end].advance;
        // Spaces may hang over the edge. The first item is accepted however wide it is, so each
        // line makes progress; a word with no break inside is cut where it stops fitting.
        if (length > widest && !items[end].space && end > first) {
            return lastPhrase > first ? lastPhrase : lastBreak > first ? lastBreak : end;
        }
        ++end;
    }
    return end;
}

std::size_t Paragraph::CountLines(float widest) const
{
    std::size_t lines = 0;
    for (std::size_t first = 0; first < items.size(); ++lines) {
        first = EndOfLine(first, widest);
        // A break at the very end adds no line: "a", break, "b", break makes two.
        first += first < items.size() && items[first].newLine ? 1 : 0;
    }
    return lines;
}

std::size_t Paragraph::CountTorn(float widest) const
{
    std::size_t torn = 0;
    // `next` is the first item after a line, so the last line's end isn't judged. Breaks after
    // spaces begin a phrase and don't count; cuts inside a word do.
    for (std::size_t next = EndOfLine(0, widest); next < items.size(); next = EndOfLine(next, widest)) {
        torn += items[next].newLine || items[next].beginsPhrase ? 0 : 1;
        next += items[next].newLine ? 1 : 0;
    }
    return torn;
}

float Paragraph::LongestWord() const
{
    float longest = 0;
    float length = 0;
    for (const Item& item : items) {
        // The width starts anew wherever a line may end, so this is the widest run that can't be
        // broken properly.
        length = item.space ? 0 : item.mayBreakBefore ? item.advance : length + item.advance;
        longest = std::max(longest, length);
    }
    return longest;
}

float Paragraph::EvenWidth(float size, float width) const
{
    constexpr float exactness = 0.1f; // in letters' heights
    const float widest = width / size + Rounding;
    const std::size_t lines = CountLines(widest);
    // Any narrower and a word would be cut. A word wider than the limit is cut anyway, hence the
    // minimum.
    float tooLittle = std::min(widest, LongestWord());
    if (CountLines(tooLittle) == lines) {
        return tooLittle * size;
    }
    float enough = widest;
    // Halves the range while `enough` never takes more than `lines`. A range of 10 is down to 0.08
    // after seven rounds.
    while (enough - tooLittle > exactness) {
        const float between = (enough + tooLittle) / 2;
        (CountLines(between) > lines ? tooLittle : enough) = between;
    }
    float best = enough;
    // Widens in steps of half a letter's height while phrases are torn, and keeps the narrowest
    // width tried that had the fewest.
    for (std::size_t torn = CountTorn(enough); torn > 0 && enough < widest;) {
        enough = std::min(widest, enough + 0.5f);
        if (const std::size_t fewer = CountTorn(enough); fewer < torn) {
            torn = fewer;
            best = enough;
        }
    }
    return best * size;
}

Paragraph::Placed Paragraph::Place(float size, float width, float lineHeight) const
{
    Placed placed;
    if (items.empty()) {
        placed.height = size;
        return placed;
    }
    const float widest = width / size + Rounding;
    std::size_t first = 0;
    float top = 0;
    while (first < items.size()) {
        const std::size_t end = EndOfLine(first, widest);
        const bool broken = end < items.size() && items[end].newLine;

        float tallest = 0;
        float seen = 0;
        float pen = 0;
        for (std::size_t i = first; i < end; ++i) {
            tallest = std::max(tallest, looks[static_cast<std::size_t>(items[i].look)].size);
            pen += items[i].advance;
            // Moves only with visible items, so spaces at the end don't widen the line.
            seen = items[i].space ? seen : pen;
        }
        // A line with nothing but a break in it has no look to measure and takes the text's own
        // size.
        tallest = tallest > 0 ? tallest : 1;
        const float height = tallest * size;
        // The first line gets no leading. Two lines of size 20 with a line height of 1.2 are 20 +
        // 4 + 20 = 44 high.
        const float leading = placed.lines.empty() ? 0 : height * (lineHeight - 1);
        const float y = -(top + leading + height * Fonts::Get().Baseline());
        // Stored before the line's glyphs are added, so the count is the index of its first one.
        placed.lines.push_back({seen * size, y, placed.glyphs.size()});
        placed.width = std::max(placed.width, seen * size);
        pen = 0;
        for (std::size_t i = first; i < end; ++i) {
            const Item& item = items[i];
            const Look& look = looks[static_cast<std::size_t>(item.look)];
            if (!item.space) {
                const float scale = size * look.size;
                // The pen already includes the looks' sizes and needs only `size`; the glyph's own
                // offset still needs both.
                placed.glyphs.push_back({item.shaped.face, item.shaped.glyph,
                                         pen * size + item.shaped.x * scale, y + item.shaped.y * scale, scale,
                                         item.character, item.look});
            }
            pen += item.advance;
        }
        top += leading + height;
        first = end + (broken ? 1 : 0);
        if (broken && first == items.size()) {
            break; // an ending line break opens no line of its own
        }
    }
    placed.height = top;
    return placed;
}

} // namespace engine::text
