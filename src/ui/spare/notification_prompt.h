#pragma once

#include "foundation/text/localization.h"
#include "ui/popups/popup_manager.h"

namespace ui {

/// For platforms on which the player has to allow reminders: says what they are good for, and lets the
/// platform put its own question only to who wants them.
inline void PromptForNotifications(const PopupManager::Action& askPlatform)
{
    using foundation::Translate;
    PopupManager::DisplayConfirmation(
        Translate("Main/notification_popup_title"), Translate("Main/notification_popup_description"), {},
        askPlatform, Translate("Main/generic_no"), Translate("Main/generic_yes"), PopupManager::AboveMap);
}

} // namespace ui
