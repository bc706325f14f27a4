#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/text.h"

namespace ui {

/// The red bubble that counts what waits behind a button. Gone while nothing does.
class NotificationBadge : public engine::Component {
public:
    static constexpr int MaximumNotificationAmount = 99;

    void Bind(engine::ui::Parts& parts) { parts.Bind("Count", text); }
    void SetBadgeCount(int count);

private:
    engine::Ref<engine::ui::Text> text;
    int shown = -1;
};

} // namespace ui
