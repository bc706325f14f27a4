/*
 * Measures and places the active children of an element in a row, a column, a grid or wrapping
 * rows. ContentWidth and ContentHeight tell how much room the children need, the height for a
 * given width; ArrangeChildren turns a final size into positions. Both paths share ShareWidth,
 * CellSize and WrapRows, so a change to one of these affects measuring and placing together.
 * Positions count from the lower left corner, which is why the code subtracts from the height to
 * go down from the top.
 */
#include "engine/ui/layout.h"

#include "engine/data/fields.h"

#include <algorithm>
#include <array>

namespace engine::ui {

// The names must keep the order of the enumerators, as the index becomes the value. An unknown
// text gives index 4, which is no Flow, so the value counts only after true.
bool ParseText(std::string_view text, Flow& value)
{
    constexpr std::array<std::string_view, 4> names{"row", "column", "grid", "wrap"};
    const auto found = std::ranges::find(names, text);
    value = static_cast<Flow>(found - names.begin());
    return found != names.end();
}

bool ParseText(std::string_view text, Align& value)
{
    constexpr std::array<std::string_view, 5> names{"start", "centre", "end", "stretch", "between"};
    const auto found = std::ranges::find(names, text);
    value = static_cast<Align>(found - names.begin());
    return found != names.end();
}

// Writes the value only on success. "10 20" gives 10 above and below, 20 at the right and left; no
// number, three or more than four fail.
bool ParseText(std::string_view text, Padding& value)
{
    std::array<float, 4> sides{};
    std::size_t count = 0;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(' '), text.size());
        // The count is checked first, so that a fifth number ends here and doesn't write past the
        // array.
        if (count == sides.size() || !engine::ParseText(text.substr(0, end), sides[count++])) {
            return false;
        }
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    switch (count) {
    case 1:
        value = {sides[0], sides[0], sides[0], sides[0]};
        return true;
    case 2:
        value = {sides[0], sides[1], sides[0], sides[1]};
        return true;
    case 4:
        value = {sides[0], sides[1], sides[2], sides[3]};
        return true;
    default:
        return false;
    }
}

// Refills one buffer and returns a reference to it, which the next call on this layout overwrites;
// methods that place children take a copy. Inactive and floating children get no room and no gap.
const std::vector<Rect*>& Layout::Children() const
{
    children.clear();
    for (const auto& object : Owner().Children()) {
        if (object->rect && object->IsActiveSelf() && !object->rect->Place().floating) {
            children.push_back(object->rect);
        }
    }
    return children;
}

namespace {

/// Where things of a length begin that share a longer line.
float Begin(Align align, float free)
{
    // Start, stretch and between all begin at 0. Negative free space gives a negative start, so
    // centred things stick out equally at both ends.
    return align == Align::Centre ? free / 2 : align == Align::End ? free : 0;
}

// A single child has nothing to part, and a lack of space must not pull children together. With 60
// free and 3 children, each gap gains 30.
float Between(Align justify, float free, std::size_t count)
{
    return justify == Align::Between && count > 1 && free > 0 ? free / static_cast<float>(count - 1) : 0;
}

float Gaps(float gap, std::size_t count)
{
    return count > 1 ? gap * static_cast<float>(count - 1) : 0;
}

} // namespace

// Starts from the widths that the children wish for, then shares out what is left or lacking. With
// a width of 300, no padding, a gap of 10 and wishes of 100 and 50 that grow by 1 and 3, 140 is
// free and the widths become 135 and 155.
void Layout::ShareWidth(const std::vector<Rect*>& row, float width, std::vector<float>& widths) const
{
    float free = width - padding.left - padding.right - Gaps(gap, row.size());
    float growing = 0;
    widths.clear();
    for (const Rect* child : row) {
        widths.push_back(child->WishedWidth());
        free -= widths.back();
        growing += child->Place().grow;
    }
    if (growing > 0) {
        // What grows also gives way where space lacks.
        for (std::size_t i = 0; i < row.size(); ++i) {
            const Placement& place = row[i]->Place();
            widths[i] = std::max(widths[i] + free * place.grow / growing,
                                 place.grow > 0 ? place.minimum.x : widths[i]);
        }
    } else if (free < 0) {
        // Before a text gets smaller it may take most of the free margin.
        free = std::min(free + 0.6f * (padding.left + padding.right), 0.0f);
        // Only children that give way share the lack, in proportion to their widths. With a
        // padding of 10 at each side, no gap, a width of 180 and two wishes of 100, one of them
        // yielding, 40 are lacking; the padding gives 12, and the yielding child shrinks by 28 to
        // 72.
        float yielding = 0;
        for (std::size_t i = 0; i < row.size(); ++i) {
            yielding += row[i]->GivesWay() ? widths[i] : 0;
        }
        for (std::size_t i = 0; i < row.size(); ++i) {
            if (yielding > 0 && row[i]->GivesWay()) {
                widths[i] = std::max(widths[i] * (1 + free / yielding), row[i]->Place().minimum.x);
            }
        }
    }
}

float Layout::ContentWidth() const
{
    const auto& all = Children();
    float widest = 0;
    float sum = Gaps(gap, all.size());
    for (const Rect* child : all) {
        const float width = child->WishedWidth();
        widest = std::max(widest, width);
        sum += width;
    }
    // Without a number of columns a grid wishes for all children side by side; 3 columns of 100
    // with a gap of 10 need 320 before padding.
    if (flow == Flow::Grid && !all.empty()) {
        const auto across = columns > 0 ? static_cast<std::size_t>(columns) : all.size();
        sum = static_cast<float>(across) * (cell.x > 0 ? cell.x : widest) + Gaps(gap, across);
    }
    return (flow == Flow::Column ? widest : sum) + padding.left + padding.right;
}

float Layout::ContentHeight(float forWidth) const
{
    const std::vector<Rect*> all = Children(); // the children's own layouts don't touch this copy
    const float edges = padding.top + padding.bottom;
    if (all.empty()) {
        return edges;
    }
    switch (flow) {
    case Flow::Row: {
        std::vector<float> widths;
        ShareWidth(all, forWidth, widths);
        float tallest = 0;
        for (std::size_t i = 0; i < all.size(); ++i) {
            tallest = std::max(tallest, all[i]->WishedHeight(widths[i]));
        }
        return tallest + edges;
    }
    case Flow::Column: {
        const float inner = forWidth - padding.left - padding.right;
        float sum = Gaps(gap, all.size()) + edges;
        for (const Rect* child : all) {
            const bool stretched = align == Align::Stretch && child->Place().fitWidth;
            sum += child->WishedHeight(stretched ? inner : std::min(child->WishedWidth(), inner));
        }
        return sum;
    }
    case Flow::Grid: {
        int across = 1;
        const glm::vec2 size = CellSize(forWidth, across);
        const auto rows =
            (all.size() + static_cast<std::size_t>(across) - 1) / static_cast<std::size_t>(across);
        return static_cast<float>(rows) * size.y + Gaps(gap, rows) + edges;
    }
    case Flow::Wrap:
        // With place false WrapRows moves no child and doesn't read the height, so 0 will do here.
        return const_cast<Layout*>(this)->WrapRows({forWidth, 0}, false);
    }
    return edges;
}

void Layout::ArrangeChildren(glm::vec2 size)
{
    switch (flow) {
    case Flow::Row:
        ArrangeRow(size);
        break;
    case Flow::Column:
        ArrangeColumn(size);
        break;
    case Flow::Grid:
        ArrangeGrid(size);
        break;
    case Flow::Wrap:
        WrapRows(size, true);
        break;
    }
}

void Layout::ArrangeRow(glm::vec2 size)
{
    const std::vector<Rect*> all = Children();
    std::vector<float> widths;
    ShareWidth(all, size.x, widths);
    float free = size.x - padding.left - padding.right - Gaps(gap, all.size());
    for (const float width : widths) {
        free -= width;
    }
    const float height = size.y - padding.top - padding.bottom;
    float x = padding.left + Begin(justify, free);
    for (std::size_t i = 0; i < all.size(); ++i) {
        const bool stretched = align == Align::Stretch && all[i]->Place().fitHeight;
        const float own = stretched ? height : all[i]->WishedHeight(widths[i]);
        // Counted from the top, as people read
        const float y = size.y - padding.top - Begin(align, height - own) - own;
        all[i]->Arrange({x, y}, {widths[i], own});
        x += widths[i] + gap + Between(justify, free, all.size());
    }
}

void Layout::ArrangeColumn(glm::vec2 size)
{
    const std::vector<Rect*> all = Children();
    const float width = size.x - padding.left - padding.right;
    float free = size.y - padding.top - padding.bottom - Gaps(gap, all.size());
    float growing = 0;
    std::vector<glm::vec2> sizes;
    for (const Rect* child : all) {
        const bool stretched = align == Align::Stretch && child->Place().fitWidth;
        const float own = stretched                 ? width
                          : child->Place().fitWidth ? std::min(child->WishedWidth(), width)
                                                    : child->WishedWidth();
        sizes.emplace_back(own, child->WishedHeight(own));
        free -= sizes.back().y;
        growing += child->Place().grow;
    }
    // Growing children take the whole free height, or give way down to their minimum, which leaves
    // nothing for justify.
    if (growing > 0) {
        for (std::size_t i = 0; i < all.size(); ++i) {
            const Placement& place = all[i]->Place();
            if (place.grow > 0) {
                sizes[i].y = std::max(sizes[i].y + free * place.grow / growing, place.minimum.y);
            }
        }
        free = 0;
    }
    float y = size.y - padding.top - Begin(justify, free);
    for (std::size_t i = 0; i < all.size(); ++i) {
        y -= sizes[i].y;
        all[i]->Arrange({padding.left + Begin(align, width - sizes[i].x), y}, sizes[i]);
        y -= gap + Between(justify, free, all.size());
    }
}

glm::vec2 Layout::CellSize(float width, int& across) const
{
    const std::vector<Rect*> all = Children();
    const float inner = width - padding.left - padding.right;
    glm::vec2 size = cell;
    across = columns;
    if (across <= 0) {
        float widest = cell.x;
        for (const Rect* child : all) {
            widest = cell.x > 0 ? widest : std::max(widest, child->WishedWidth());
        }
        // n cells need n - 1 gaps, hence the added gap: 320 inside, cells of 100 and a gap of 10
        // give 330.01 / 110, so 3. The 0.01 keeps rounding from losing a column. At least one is
        // needed, as callers divide by it.
        across = std::max(1, static_cast<int>((inner + gap + 0.01f) / std::max(widest + gap, 1.0f)));
        size.x = widest;
    }
    if (size.x <= 0) {
        size.x = (inner - Gaps(gap, static_cast<std::size_t>(across))) / static_cast<float>(across);
    }
    // The width must be settled before this, since a child's height can depend on it.
    if (size.y <= 0) {
        for (const Rect* child : all) {
            size.y = std::max(size.y, child->WishedHeight(size.x));
        }
    }
    return size;
}

void Layout::ArrangeGrid(glm::vec2 size)
{
    int across = 1;
    const glm::vec2 one = CellSize(size.x, across);
    const std::vector<Rect*> all = Children();
    const auto inRow = static_cast<std::size_t>(across);
    const std::size_t full = std::min(all.size(), inRow);
    // Counts only columns that have a child, so that fewer children than columns are still centred
    // or moved to the end as a group. A last row that isn't full begins where the others do.
    const float free =
        size.x - padding.left - padding.right - static_cast<float>(full) * one.x - Gaps(gap, full);
    for (std::size_t i = 0; i < all.size(); ++i) {
        const std::size_t rowsAbove = i / inRow;
        const auto column = static_cast<float>(i % inRow);
        const auto row = static_cast<float>(rowsAbove);
        all[i]->Arrange({padding.left + Begin(justify, free) + column * (one.x + gap),
                         size.y - padding.top - row * (one.y + gap) - one.y},
                        one);
    }
}

// Breaks the children into rows, then places these if told to. Aligned at the end, the list is
// reversed, so that an unfilled row comes at the top: five equal children, two to a row, stand as
// 1, then 2 3, then 4 5.
float Layout::WrapRows(glm::vec2 size, bool place)
{
    std::vector<Rect*> all = Children();
    const bool fromBottom = align == Align::End;
    if (fromBottom) {
        std::ranges::reverse(all);
    }
    const float available = size.x - padding.left - padding.right;
    struct Row {
        std::size_t first;
        std::size_t end;
        float width;
        float height;
        float y;
    };
    std::vector<Row> rows;
    std::vector<glm::vec2> sizes;
    for (std::size_t i = 0; i < all.size(); ++i) {
        const float width = std::min(all[i]->WishedWidth(), available);
        sizes.emplace_back(width, all[i]->WishedHeight(width));
        // A child is cut to the available width, so one that is too wide fills a row. With 300
        // available and a gap of 10, two of 120 take 250 and a third opens a new row.
        if (rows.empty() || rows.back().width + gap + width > available) {
            // Distance from the edge where filling begins: the top, or the bottom when reversed.
            const float y = rows.empty() ? 0 : rows.back().y + rows.back().height + gap;
            rows.push_back({i, i + 1, width, sizes[i].y, y});
        } else {
            Row& row = rows.back();
            row.end = i + 1;
            row.width += gap + width;
            row.height = std::max(row.height, sizes[i].y);
        }
    }
    const float inner = rows.empty() ? 0 : rows.back().y + rows.back().height;
    if (place) {
        const float free = size.y - padding.top - padding.bottom - inner;
        for (const Row& row : rows) {
            // The upper edge of the row
            const float top = fromBottom ? padding.bottom + row.y + row.height
                                         : size.y - padding.top - Begin(align, free) - row.y;
            float growing = 0;
            for (std::size_t i = row.first; i < row.end; ++i) {
                growing += all[i]->Place().grow;
            }
            const float spare = available - row.width;
            float x = padding.left + (growing > 0 ? 0 : Begin(justify, spare));
            const auto put = [&](std::size_t i) {
                const float extra = growing > 0 ? spare * all[i]->Place().grow / growing : 0;
                const float lower = Begin(align, row.height - sizes[i].y);
                all[i]->Arrange({x, top - lower - sizes[i].y}, sizes[i] + glm::vec2(extra, 0));
                x += sizes[i].x + extra + gap;
            };
            for (std::size_t n = 0; n < row.end - row.first; ++n) {
                // A reversed row is walked backwards, so that it still reads in the children's
                // order from left to right.
                put(fromBottom ? row.end - 1 - n : row.first + n);
            }
        }
    }
    return inner + padding.top + padding.bottom;
}

} // namespace engine::ui
