#include "screens/settings/quit_game_ui.h"

#include "core/session.h"
#include "engine/app/application.h"
#include "engine/ui/registry.h"
#include "production/mission/objective_manager.h"
#include "ui/framework/closeable_ui_manager.h"

namespace ui {

REGISTER_COMPONENT(QuitGameUI);

void QuitGameUI::Connect(PersistentUI& hud)
{
    hud.Owner().Get<CloseableUIManager>()->OnNothingToClose.Always([this] { Open(); });
}

void QuitGameUI::Open()
{
    const core::HangarSession* hangar = core::HangarSession::Current();
    if (hangar && hangar->Find<production::ObjectiveManager>() &&
        hangar->Get<production::ObjectiveManager>().CurrentState() !=
            core::ObjectiveStateEnum::MissionEndObjectiveState) {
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
