#pragma once

#include "boosts/idle_reward_manager.h"
#include "core/save/boost_models.h"
#include "core/types/hangar_id.h"
#include "foundation/number/number.h"

#include <string_view>

namespace boosts::Analytics {

void PlayerBoostsInventory();
void InstantBoost(bool interacted, bool claimed, float multiplier, float researchBonus);
/// The source is None for a player who took nothing.
void IdleReward(IdleRewardSource source, double idleSeconds, float multiplier, float researchBonus);
void IncomeAdBoostVariant(std::string_view rewardId, std::string_view rewardType, int currentSpin,
                          int totalSpins);
void SkipMinigame();

struct RandomRewardResult {
    std::string_view actor;
    bool interacted = false;
    bool claimed = false;
    foundation::Number prize;
    std::string_view prizeType;
    core::PrizeTier tier = core::PrizeTier::Default;
    bool hasBonus = false;
    bool isFree = false;
};
void RandomReward(const RandomRewardResult& result);

void DynamicEventTriggered(std::string_view eventId, core::HangarId hangar, float score);
void DynamicEventCompleted(std::string_view eventId, core::HangarId hangar, float score, int prizeSeconds);

} // namespace boosts::Analytics
