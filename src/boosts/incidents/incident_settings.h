#pragma once

#include "core/types/hangar_id.h"

#include <string>
#include <string_view>
#include <vector>

namespace boosts {

/// What can go wrong in a hangar while the player is elsewhere, or too well.
enum class IncidentKind { Fire, Party, ElectricalSurge, BrokenElevator, Gravity };

struct IncidentKindSettings {
    IncidentKind eventId = IncidentKind::Fire;
    std::string unlockAt; // the hangar from which on it happens
    float progressDecay = 0;
    int goalMin = 0; // taps
    int goalMax = 0;
    int minReward = 0; // seconds of production
    int maxReward = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("eventId", self.eventId);
        fields("unlockAt", self.unlockAt);
        fields("progressDecay", self.progressDecay);
        fields("goalMin", self.goalMin);
        fields("goalMax", self.goalMax);
        fields("minReward", self.minReward);
        fields("maxReward", self.maxReward);
    }
};

/// How often incidents break out and where. Times are seconds. A hangar's score grows with every reason for
/// one.
struct IncidentSettings {
    static constexpr std::string_view Path = "DynamicEventsSettings";

    float noLeaderScore = 0;
    float idleSecondsScore = 0;
    float bottleneckedScore = 0;
    float eventScoreThreshold = 0;
    int newEventTimerMin = 0;
    int newEventTimerMax = 0;
    int maxSimultaneousEvents = 0;
    int offlineTimer = 0; // one incident for so much time away; 0 for none
    std::vector<IncidentKindSettings> eventSettings;

    /// The remote ones, where there are any, else those that ship with the game.
    static const IncidentSettings& Current();

    const IncidentKindSettings* Find(IncidentKind kind) const;
    /// Draws one of those that a player who has come this far may meet; none while there is none.
    const IncidentKindSettings* Draw(core::HangarId highest) const;

    static void Describe(auto& self, auto& fields)
    {
        fields("noLeaderScore", self.noLeaderScore);
        fields("idleSecondsScore", self.idleSecondsScore);
        fields("bottleneckedScore", self.bottleneckedScore);
        fields("eventScoreThreshold", self.eventScoreThreshold);
        fields("newEventTimerMin", self.newEventTimerMin);
        fields("newEventTimerMax", self.newEventTimerMax);
        fields("maxSimultaneousEvents", self.maxSimultaneousEvents);
        fields("offlineTimer", self.offlineTimer);
        fields("eventSettings", self.eventSettings);
    }
    /// Throws std::runtime_error for settings that nobody could play with; kinds that this version doesn't
    /// know are left out.
    void AfterRead();
};

} // namespace boosts
