#include "ui/popups/quit_game_ui.h"

#include "core/session.h"
#include "engine/app/application.h"
#include "engine/ui/registry.h"
#include "progression/objectives/objective_manager.h"

namespace ui {

REGISTER_COMPONENT(QuitGameUI);

void QuitGameUI::Open()
{
    const core::HangarSession* hangar = core::HangarSession::Current();
    if (hangar && hangar->objectives &&
        hangar->objectives->CurrentState() != core::ObjectiveStateEnum::MissionEndObjectiveState) {
        ConfirmationPopup::Open();
    }
}

void QuitGameUI::Confirm()
{
    core::GameSession::Current()->Save();
    Close();
    engine::Application::Current().Quit();
}

} // namespace ui
