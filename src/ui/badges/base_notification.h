#pragma once

#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"

namespace ui {

/// Tells by a count over its button that something waits there for the player:
///
///     <Button name="Map"> … <Badge name="Badge"/><HangarNotifications/></Button>
class BaseNotification : public engine::Component {
public:
    static constexpr int MaximumNotificationAmount = 99;

    /// Counts anew, for what no event tells.
    void EvaluateNotifications();
    /// A locked button has no badge, whatever waits.
    void SetActive(bool active);

    void Bind(engine::ui::Parts& parts);
    void OnEnable() override;
    void OnDisable() override { subscriptions.Clear(); }

protected:
    /// Each event that changes the count calls EvaluateNotifications.
    virtual void AddListeners() = 0;
    virtual int GetNotificationCount() const = 0;

private:
    void SetBadgeCount(int count);

    engine::Ref<engine::Object> badge;
    engine::Ref<engine::ui::Text> text;
    int currentCount = 0;
    bool isActive = true;
};

} // namespace ui
