#pragma once

#include "engine/routine/routine.h"
#include "ui/badges/base_notification.h"

namespace ui {

/// Leaders who can be levelled up.
class SuperWorkerNotifications final : public BaseNotification {
    void AddListeners() override;
    int GetNotificationCount() const override;
};

/// The next hangar can be bought.
class HangarNotifications final : public BaseNotification {
    void AddListeners() override;
    int GetNotificationCount() const override;
};

/// Today's reward waits.
class DailyRewardsNotification final : public BaseNotification {
    void AddListeners() override;
    int GetNotificationCount() const override;
    engine::Routine WaitForReward();

    engine::RoutineHandle timer;
};

/// Resources that have reached their goals.
class ArtifactNotifications final : public BaseNotification {
    void AddListeners() override;
    int GetNotificationCount() const override;
};

/// Daily missions and their chest, as far as they can be claimed.
class DailyMissionNotifications final : public BaseNotification {
    void AddListeners() override;
    int GetNotificationCount() const override;
};

/// Both sides of the mission centre.
class MissionCenterNotifications final : public BaseNotification {
    void AddListeners() override;
    int GetNotificationCount() const override;
};

} // namespace ui
