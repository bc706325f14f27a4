#pragma once

#include "core/save/record_list.h"
#include "core/save/reward_models.h"
#include "core/types/hangar_id.h"
#include "core/types/income_boost_type.h"
#include "engine/data/date_json.h"
#include "engine/scene/now.h"

#include <string>
#include <vector>

namespace core {

/// A running income boost.
struct IncomeBoostActivation {
    HangarId hangar = HangarId::Invalid;
    IncomeBoostType boostType = IncomeBoostType::Local;
    engine::DateTime startDate = engine::UtcNow();
    float multiplier = 0;
    double duration = 0; // seconds
    std::string id;
    bool isPermanent = false;
    bool hasEnded = false; // for good, whatever the clock says later

    static void Describe(auto& self, auto& fields)
    {
        fields("hangar", self.hangar);
        fields("boostType", self.boostType);
        fields("startDate", self.startDate);
        fields("multiplier", self.multiplier, engine::Within{0.0f, 10'000.0f});
        fields("duration", self.duration);
        fields("id", self.id);
        fields("isPermanent", self.isPermanent);
        fields("hasEnded", self.hasEnded);
    }
};

/// The device's clock, as the boosts have seen it: it may have been wrong.
struct BoostClockModel {
    engine::DateTime lastSeen = engine::UtcNow();
    double setBack = 0; // seconds: so far it is behind where it was

    static void Describe(auto& self, auto& fields)
    {
        fields("lastSeen", self.lastSeen);
        fields("setBack", self.setBack);
    }
};

struct IncomeBoostRouletteModel {
    int totalSpins = 0;
    engine::SerializableDateTime cooldownEndTime = engine::UtcNow();
    std::vector<BoostRouletteRewardModel> pendingRewards; // won and not yet paid

    static void Describe(auto& self, auto& fields)
    {
        fields("totalSpins", self.totalSpins);
        fields("cooldownEndTime", self.cooldownEndTime);
        fields("pendingRewards", self.pendingRewards);
    }
};

struct InstantBoostModel {
    int totalInteractionCount = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("totalInteractionCount", self.totalInteractionCount);
    }
};

enum class PrizeTier { Free = -2, Low = -1, Default = 0, High = 1 };
enum class RandomRewardAction { Dismiss, Watch };

struct RandomRewardsModel {
    int iteration = 0;          // claims and dismissals
    int totalRewardedCount = 0; // claims
    engine::SerializableDateTime lastRewardedTimeUtc;
    int fatigue = 0;
    PrizeTier prizeTier = PrizeTier::Default;
    RandomRewardAction lastAction = RandomRewardAction::Dismiss;
    int streak = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("iteration", self.iteration);
        fields("totalRewardedCount", self.totalRewardedCount);
        fields("lastRewardedTimeUtc", self.lastRewardedTimeUtc);
        fields("fatigue", self.fatigue);
        fields("prizeTier", self.prizeTier);
        fields("lastAction", self.lastAction);
        fields("streak", self.streak);
    }
};

} // namespace core
