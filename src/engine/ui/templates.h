#pragma once

#include "engine/scene/object.h"
#include "engine/ui/parts.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine::ui {

/// Trees of elements from XML files in assets/templates/.
///
///     <Panel name="UpgradePanel" style="sheet" anchor="bottom" height="860">
///       <UpgradeUI/>
///       <Text name="Title" style="title"/>
///       <Button name="Buy" style="big green">Buy</Button>
///     </Panel>
///
/// README.md in this folder tells all elements and attributes.
class Templates {
public:
    /// The tree is complete, and its components have bound their parts, before the first hook runs. Throws
    /// TemplateError for a mistake in the file.
    static Object& Make(std::string_view path, Object* parent = nullptr, bool active = true);

    /// Every template's path.
    static std::vector<std::string> All();

    /// While the game runs from its source tree: puts edited looks onto what has been made. Call it now and
    /// then.
    static void ReloadEdited();
};

} // namespace engine::ui
