#pragma once

#include "core/types/hangar_id.h"
#include "ui/widgets/cyclic_selection_ui.h"

namespace ui {

/// Chooses among the player's hangars. A seasonal one stands alone.
class HangarSelectionUI : public CyclicSelectionUI<core::HangarId> {
public:
    void Setup(const std::function<core::HangarId()>& getCurrentHangar);
};

} // namespace ui
