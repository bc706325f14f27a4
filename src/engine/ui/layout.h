#pragma once

#include "engine/ui/rect.h"

#include <string_view>
#include <vector>

namespace engine::ui {

enum class Flow { Row, Column, Grid, Wrap };
enum class Align { Start, Centre, End, Stretch, Between };

struct Padding {
    float top = 0;
    float right = 0;
    float bottom = 0;
    float left = 0;
};

bool ParseText(std::string_view text, Flow& value);
bool ParseText(std::string_view text, Align& value);
/// One length for all sides, two for upright and sideways, or four, clockwise from the top.
bool ParseText(std::string_view text, Padding& value);

/// Arranges the active children of its element in their order. An element that fits its content becomes as
/// large as they need.
class Layout : public Part {
public:
    /// Row, column; a grid of equal cells; or rows that wrap where the width ends.
    Flow flow = Flow::Row;
    Padding padding;
    float gap = 0;
    /// Along the flow: start, centre, end, or between (the free space goes between the children).
    Align justify = Align::Start;
    /// Across the flow; `stretch` fills it with children that have no size of their own. Wrapping rows that
    /// align at the end are filled from the bottom, the last child first.
    Align align = Align::Centre;
    int columns = 0;      ///< of a grid; 0: as many as fit
    glm::vec2 cell{0, 0}; ///< of a grid; 0: equal shares of the width, the height of the tallest

    static void Describe(auto& self, auto& fields)
    {
        fields("flow", self.flow);
        fields("padding", self.padding);
        fields("gap", self.gap);
        fields("justify", self.justify);
        fields("align", self.align);
        fields("columns", self.columns);
        fields("cell", self.cell);
    }
    /// After changing one of the fields.
    void Refresh()
    {
        Area().MarkUnarranged();
        Area().MarkResized();
    }

    float ContentWidth() const override;
    float ContentHeight(float forWidth) const override;
    bool ArrangesChildren() const override { return true; }
    void ArrangeChildren(glm::vec2 size) override;

private:
    const std::vector<Rect*>& Children() const;
    /// The widths that a row gives to its children.
    void ShareWidth(const std::vector<Rect*>& row, float width, std::vector<float>& widths) const;
    void ArrangeRow(glm::vec2 size);
    void ArrangeColumn(glm::vec2 size);
    void ArrangeGrid(glm::vec2 size);
    glm::vec2 CellSize(float width, int& across) const;
    /// Returns the height; places the children only if told to.
    float WrapRows(glm::vec2 size, bool place);

    mutable std::vector<Rect*> children;
};

} // namespace engine::ui
