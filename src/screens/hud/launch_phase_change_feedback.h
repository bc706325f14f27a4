#pragma once

#include "core/types/hangar_id.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"

namespace ui {

/// Tells once for each rocket that it stands, unless the player looks at something else.
class LaunchPhaseChangeFeedback : public engine::Component {
public:
    void Show();
    /// The rocket of that hangar got ready while the game was closed.
    void ShowIdlePhaseChange(core::HangarId hangar);

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

private:
    engine::Routine ShowAWhile();
    void Hide();

    engine::Ref<engine::Object> banner;
    engine::Ref<engine::ui::Text> message;
    engine::RoutineHandle showing;
    bool wasTriggeredThisLaunch = false;
};

} // namespace ui
