#include "boosts/analytics.h"

#include "boosts/income_boost_manager.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "services/analytics/event_values.h"

#include <algorithm>

namespace boosts::Analytics {

using namespace services::EventValues;
using services::Parameters;
using services::Send;

void PlayerBoostsInventory()
{
    Send("PlayerBoostsInventoryV2", [] {
        const auto& running = core::Get<IncomeBoostManager>().ActiveIncomeBoosts();
        return Parameters{
            {"total_local",
             core::Get<economy::Player>().inventory.ItemsOf(economy::ItemClass::IncomeBoost).size()},
            {"active_local", std::ranges::count_if(running, [](const auto& boost) {
                 return boost->id != economy::ItemIds::SpaceDogBoost &&
                        boost->id != economy::ItemIds::RouletteBoost;
             })}};
    });
}
void InstantBoost(bool interacted, bool claimed, float multiplier, float researchBonus)
{
    Send("InstantBoost", [&] {
        return Parameters{{"interacted", interacted},
                          {"claimed_reward", claimed},
                          {"prize_multiplier", multiplier},
                          {"research_bonus", researchBonus}};
    });
}
void IdleReward(IdleRewardSource source, double idleSeconds, float multiplier, float researchBonus)
{
    Send("IdleReward", [&] {
        return Parameters{{"claimed_reward", source != IdleRewardSource::None},
                          {"idle_time", idleSeconds},
                          {"multiplier", multiplier},
                          {"source", source},
                          {"research_bonus", researchBonus}};
    });
}
void IncomeAdBoostVariant(std::string_view rewardId, std::string_view rewardType, int currentSpin,
                          int totalSpins)
{
    Send("IncomeAdBoostV2", [&] {
        return Parameters{{"reward_id", rewardId},
                          {"reward_type", rewardType},
                          {"current_spin", currentSpin},
                          {"total_spins", totalSpins}};
    });
}
void SkipMinigame()
{
    Send("SkipMinigame", [] {
        return Parameters{
            HangarOnScreen(), MissionNumber(), Rockets(), {"current_hard_currency", HardCurrency().value}};
    });
}

void RandomReward(const RandomRewardResult& result)
{
    Send("RandomReward", [&] {
        const std::string_view tier = result.tier == core::PrizeTier::Free ? "Free"
                                      : result.tier == core::PrizeTier::Low
                                          ? "Low"
                                          : foundation::EnumName(result.tier);
        return Parameters{{"source", result.actor},
                          {"interacted", result.interacted},
                          {"claimed_reward", result.claimed},
                          {"prize", result.prize},
                          {"prize_type", result.prizeType},
                          {"prize_tier", tier},
                          {"instant_boost_bonus", result.hasBonus},
                          {"free_reward", result.isFree}};
    });
}

void DynamicEventTriggered(std::string_view eventId, core::HangarId hangar, float score)
{
    Send("DynamicEventTriggered", [&] {
        return Parameters{{"event_id", eventId}, {"target_hangar", hangar}, {"hangar_score", score}};
    });
}
void DynamicEventCompleted(std::string_view eventId, core::HangarId hangar, float score, int prizeSeconds)
{
    Send("DynamicEventCompleted", [&] {
        return Parameters{{"event_id", eventId},
                          {"target_hangar", hangar},
                          {"hangar_score", score},
                          {"prize_seconds", prizeSeconds}};
    });
}

} // namespace boosts::Analytics
