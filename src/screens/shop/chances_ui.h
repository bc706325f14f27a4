#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "ui/framework/closeable.h"

#include <string>

namespace ui {

/// What can be in a mystery box, and how likely.
class ChancesUI : public OverlayedCloseableUI {
public:
    void Show(const std::string& name, const std::string& boxId);

    void Bind(engine::ui::Parts& parts);

private:
    engine::Ref<engine::ui::Text> title;
    engine::Ref<engine::Object> things;
};

} // namespace ui
