#include "production/leaders/analytics.h"

#include "production/leaders/leader_manager.h"
#include "services/analytics/event_values.h"

#include <algorithm>

namespace production::Analytics {

using namespace services::EventValues;
using services::Parameters;
using services::Send;

void PlayerLeadersInventory()
{
    Send("PlayerLeadersInventoryV2", [] {
        const auto& leaders = core::Get<SuperWorkerManager>().AllSuperWorkers();
        const auto count = [&](const auto& fits) {
            return std::ranges::count_if(leaders, [&](const auto& leader) { return fits(*leader.second); });
        };
        using Leader = SuperWorker;
        const auto ofLevels = [&](int from, int to) {
            return count(
                [=](const Leader& leader) { return leader.Level() >= from && leader.Level() <= to; });
        };
        return Parameters{
            {"total_unlocked_leaders", count([](const Leader& leader) { return leader.IsUnlocked(); })},
            {"total_assigned_leaders",
             count([](const Leader& leader) { return leader.CurrentHangar() != core::HangarId::Invalid; })},
            {"total_obtainable_leaders", leaders.size()},
            {"total_collected_cards", Statistics().superWorkerCardsObtained},
            {"total_ready_to_level_up", count([](const Leader& leader) {
                 return leader.CurrentCardAmount() >= leader.GoalCardAmount();
             })},
            {"leaders_lvl_0_to_3", ofLevels(0, 3)},
            {"leaders_lvl_4_to_6", ofLevels(4, 6)},
            {"leaders_lvl_7_to_10", ofLevels(7, 10)}};
    });
}
void LeaderSkillUpgrade(std::string_view leaderId, economy::WorkerBoostEffect skill, int level, int cost)
{
    Send("LeaderSkillUpgrade", [&] {
        return Parameters{
            {"leader_id", leaderId}, {"skill_id", skill}, {"skill_level", level}, {"currency_cost", cost}};
    });
}

} // namespace production::Analytics
