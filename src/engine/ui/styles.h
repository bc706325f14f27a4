#pragma once

#include "engine/scene/object.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine::ui {

using Attributes = std::vector<std::pair<std::string, std::string>>;

/// Named bundles of attributes from assets/templates/styles.xml, and the palette.
class Styles {
public:
    /// Adds the attributes of the named styles (several, parted by spaces); later ones win. False when one
    /// doesn't exist.
    static bool Collect(std::string_view names, Attributes& attributes);
    static bool Has(std::string_view name);
    static std::vector<std::string> Names();
    /// After the file has changed.
    static void Reload();
};

/// Later values win over earlier ones of the same name.
void SetIn(Attributes& attributes, std::string_view name, std::string_view value);

/// Changes the look of a live element, as for a button that turns grey.
void ApplyStyle(Object& element, std::string_view names);

} // namespace engine::ui
