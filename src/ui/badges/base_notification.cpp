#include "ui/badges/base_notification.h"

#include "core/session.h"

namespace ui {

void BaseNotification::OnEnable()
{
    if (core::GameSession::Current()) {
        AddListeners();
        EvaluateNotifications();
    }
}

} // namespace ui
