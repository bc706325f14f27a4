#include "ui/widgets/hangar_selection_ui.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "engine/ui/registry.h"

namespace ui {

REGISTER_COMPONENT(HangarSelectionUI);

void HangarSelectionUI::Setup(const std::function<core::HangarId()>& getCurrentHangar)
{
    CyclicSelectionUI::Setup(
        [getCurrentHangar] {
            const core::HangarId now = getCurrentHangar();
            return now.IsSeasonal()
                       ? std::vector{now}
                       : std::vector<core::HangarId>(core::GameSession::Current()->Model().availableHangars);
        },
        getCurrentHangar);
}

} // namespace ui
