#include "ui/widgets/notification_badge.h"

#include "engine/ui/motion.h"
#include "engine/ui/registry.h"

#include <string>

namespace ui {

REGISTER_COMPONENT(NotificationBadge);

void NotificationBadge::SetBadgeCount(int count)
{
    if (count == shown) {
        return;
    }
    const bool isNew = count > shown;
    shown = count;
    text->SetText(count > MaximumNotificationAmount ? std::to_string(MaximumNotificationAmount) + "+"
                                                    : std::to_string(count));
    Owner().SetActive(count > 0);
    if (isNew && IsRunning()) {
        Start(engine::ui::Appear(Owner().rect));
    }
}

} // namespace ui
