#pragma once

#include "core/save/daily_mission_models.h"
#include "economy/player/reward.h"
#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "progression/missions/mission_draw.h"

#include <string_view>
#include <vector>

namespace progression {

/// The player's daily missions. He has a few at a time; each that he claims leaves its slot empty for some
/// hours. They begin with his first visit to the mission centre.
class DailyMissionManager {
public:
    using Mission = core::DefinedDailyMission;

    DailyMissionManager(core::PlayerMissionsModel& saved, Deeds& deeds);

    /// With what was done before.
    engine::Event<const Mission&, int> OnProgress;
    /// A mission came, went or was completed.
    engine::Event<> OnChange;

    void Visit();
    bool HasVisited() const { return model.hasVisitedMissionCenter; }
    /// Gives every free slot a mission. Until the guide has shown the mission centre, those are its own.
    void Fill();
    /// Fills slots as their time comes.
    engine::Routine FollowSlots();

    const MissionList& Missions() const { return model.dailyMissions; }
    /// None for one that the player doesn't have any more.
    std::shared_ptr<Mission> Find(std::string_view instanceId) const;
    /// When the empty slots get their next missions (UTC), the first one first.
    const std::vector<engine::DateTime>& SlotEnds() const { return model.dailyMissionsCooldownDates; }
    static int Slots();

    static bool IsComplete(const Mission& mission) { return mission.progress >= mission.objective; }
    static economy::Reward RewardOf(const Mission& mission);
    /// Pays a complete mission, once. False when there is nothing to pay.
    bool Claim(std::string_view instanceId);

    /// 0 once a day.
    int ReplaceCost() const;
    /// False, and nothing has changed, when the player can't pay or has completed the mission meanwhile.
    bool Replace(std::string_view instanceId, int cost);

    /// Complete missions to be claimed, and chests that they have brought.
    int CountReady() const;

    int Completed() const { return model.completedMissionCount; }
    /// So many completed missions bring a chest; 0: never.
    static int MissionsPerChest();

private:
    void Count(Deed deed, int times);
    void EvaluateSlots();
    std::shared_ptr<Mission> NextMission() const;

    core::PlayerMissionsModel& model;
    engine::Subscriptions subscriptions;
};

} // namespace progression
