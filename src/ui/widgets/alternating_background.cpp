#include "ui/widgets/alternating_background.h"

#include "engine/scene/object.h"
#include "engine/ui/box.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"

namespace ui {

REGISTER_COMPONENT(AlternatingBackground);

void AlternatingBackground::UpdateBackgrounds()
{
    bool isSecond = false;
    for (const auto& row : Owner().Children()) {
        if (row->IsActiveSelf() && row->Get<engine::ui::Box>()) {
            engine::ui::ApplyStyle(*row, isSecond ? "stripe" : "plain");
            isSecond = !isSecond;
        }
    }
}

} // namespace ui
