#include "screens/settings/quit_game_ui.h"

#include "core/session.h"
#include "economy/openings.h"
#include "engine/app/application.h"
#include "engine/ui/registry.h"
#include "foundation/text/localization.h"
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
        const bool isPaidForTimeAway = economy::IsOpen(economy::Opening::IdleRewards);
        SetTexts(foundation::Translate("Main/quit_title"),
                 foundation::Translate(isPaidForTimeAway ? "Main/quit_description"
                                                         : "Main/quit_description_early"));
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
