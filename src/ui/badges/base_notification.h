#pragma once

#include "engine/scene/component.h"
#include "engine/ui/parts.h"
#include "ui/widgets/notification_badge.h"

namespace ui {

/// Counts on the badge of its button what waits there for the player:
///
///     <Button name="Map"> … <Badge name="Badge"><NotificationBadge/></Badge><HangarNotifications/></Button>
class BaseNotification : public engine::Component {
public:
    /// Counts anew, for what no event tells.
    void EvaluateNotifications() { badge->SetBadgeCount(GetNotificationCount()); }

    void Bind(engine::ui::Parts& parts) { parts.Bind("Badge", badge); }
    void OnEnable() override;
    void OnDisable() override { subscriptions.Clear(); }

protected:
    /// Each event that changes the count calls EvaluateNotifications.
    virtual void AddListeners() = 0;
    virtual int GetNotificationCount() const = 0;

private:
    engine::Ref<NotificationBadge> badge;
};

} // namespace ui
