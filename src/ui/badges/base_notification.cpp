#include "ui/badges/base_notification.h"

#include "core/session.h"
#include "engine/ui/motion.h"

#include <fmt/format.h>

#include <utility>

namespace ui {

void BaseNotification::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Badge", badge);
    parts.Bind("Badge/Count", text);
    badge->SetActive(false);
}

void BaseNotification::OnEnable()
{
    if (core::GameSession::Current()) {
        AddListeners();
        EvaluateNotifications();
    }
}

void BaseNotification::EvaluateNotifications()
{
    SetBadgeCount(isActive ? GetNotificationCount() : 0);
}

void BaseNotification::SetActive(bool active)
{
    isActive = active;
    EvaluateNotifications();
}

void BaseNotification::SetBadgeCount(int count)
{
    if (std::exchange(currentCount, count) == count) {
        return;
    }
    text->SetText(count > MaximumNotificationAmount ? fmt::format("{}+", MaximumNotificationAmount)
                                                    : std::to_string(count));
    const bool appears = count > 0 && !badge->IsActiveSelf();
    badge->SetActive(count > 0);
    if (appears && IsRunning()) {
        Start(engine::ui::Appear(badge->rect));
    }
}

} // namespace ui
