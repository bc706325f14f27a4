#pragma once

#include <string_view>

namespace engine {

/// The colours of all models: a column for each colour, a row for each look.
class Palette {
public:
    /// The row of a look; an unknown one is logged and shown in the models' own colours.
    static int Row(std::string_view look);
    static int RowCount();
};

} // namespace engine
