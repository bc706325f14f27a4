#include "game/save_warnings.h"

#include "core/save/persistence.h"
#include "core/session.h"
#include "engine/scene/object.h"
#include "foundation/text/localization.h"
#include "foundation/text/localized_text.h"
#include "foundation/thread/main_thread.h"
#include "ui/popups/popup_manager.h"
#include "ui/popups/quiet_moments.h"

#include <string>

namespace game {

namespace {

/// The game in which the player hasn't closed the last warning yet.
engine::Ref<engine::Object> warned;

// Called on the thread that writes.
void WarnOfFailedSave(bool diskIsFull)
{
    foundation::MainThread::Schedule([diskIsFull] {
        core::GameSession* game = core::GameSession::Current();
        if (!game || warned) {
            return;
        }
        warned = &game->Context();
        ui::QuietMoments::Await([diskIsFull] {
            const std::string text = diskIsFull ? "Main/disk_full_popup_" : "Main/save_failed_popup_";
            ui::PopupManager::DisplayDialog(foundation::Translate(text + "title"),
                                            foundation::Translate(text + "description"),
                                            ui::PopupManager::AboveEverything, [] { warned = {}; });
        });
    });
}

} // namespace

void WarnOfFailedSaves()
{
    core::Persistence::SetFailureWarning(WarnOfFailedSave);
}

void TellOfKeptSave()
{
    if (const auto name = core::Persistence::TakeKeptSave()) {
        ui::QuietMoments::Await([name] {
            ui::PopupManager::DisplayAlert(
                foundation::Translate("Main/save_kept_popup_title"),
                foundation::LocalizedText("Main/save_kept_popup_description").Format(*name), {},
                foundation::Translate("Main/generic_ok"), ui::PopupManager::AboveEverything);
        });
    }
}

} // namespace game
