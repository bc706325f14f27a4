#include "progression/analytics.h"

#include "boosts/analytics.h"
#include "core/save/persistence.h"
#include "core/save/player_model.h"
#include "economy/analytics.h"
#include "production/leaders/analytics.h"
#include "services/analytics/event_values.h"

namespace progression::Analytics {

using namespace services::EventValues;
using services::Parameters;
using services::Send;

void PlayerProgression()
{
    Send("PlayerProgressionV2", [] {
        return Parameters{TimePlayed(),
                          HighestHangar(),
                          Rockets(),
                          HardCurrency(),
                          {"crates_earned", Statistics().cratesEarned},
                          {"current_hangar_id", HangarInfo().HangarId()}};
    });
    production::Analytics::PlayerLeadersInventory();
    boosts::Analytics::PlayerBoostsInventory();
}
void LoginRewardClaimed(int day)
{
    Send("LoginRewardClaimed", [&] {
        return Parameters{TimePlayed(), HighestHangar(), Rockets(), HardCurrency(), {"day_number", day}};
    });
}
void RocketsLaunched(int count)
{
    Send(fmt::format("RocketsLaunched{}", count));
}
void AskForReview(std::string_view source, bool result)
{
    Send("AskForReview", [&] {
        return Parameters{
            {"source", source}, {"result", result}, {"times_asked", Statistics().timesRequestedReview}};
    });
}

namespace {
float Progress(const core::DefinedDailyMission& mission)
{
    return mission.objective > 0
               ? static_cast<float>(mission.progress) / static_cast<float>(mission.objective)
               : 0;
}
} // namespace

void DailyMissionsEnter()
{
    Send("DailyMissionsEnter", [] {
        const auto& missions = core::Persistence::GetPlayer().missions.dailyMissions;
        Parameters parameters;
        static constexpr std::pair<const char*, const char*> names[] = {{"mission0_id", "mission0_progress"},
                                                                        {"mission1_id", "mission1_progress"},
                                                                        {"mission2_id", "mission2_progress"}};
        for (std::size_t i = 0; i < std::size(names); ++i) {
            const bool there = i < missions.size();
            parameters.emplace_back(names[i].first, there ? missions[i]->missionId : std::string());
            parameters.emplace_back(names[i].second, there ? Progress(*missions[i]) : 0.0f);
        }
        return parameters;
    });
}
void ReplaceDailyMission(std::string_view oldMission, float oldProgress, std::string_view newMission,
                         int cost)
{
    Send("ReplaceDailyMission", [&] {
        return Parameters{{"old_mission_id", oldMission},
                          {"old_mission_progress_ratio", oldProgress},
                          {"new_mission_id", newMission},
                          {"cost", cost}};
    });
    economy::Analytics::HardCurrencySpent(economy::HardCurrencySpentSource::MissionReplace, cost);
}
void ClaimDailyMission(std::string_view missionId, engine::DateTime startDate)
{
    Send("ClaimDailyMission", [&] {
        return Parameters{{"mission_id", missionId}, SecondsSince("time_to_complete", startDate)};
    });
}
void ArtifactResourceEnter()
{
    Send("ArtifactResourceEnter");
}
void ArtifactResourceClaimed(core::ArtifactResource resource, std::string_view rewardId, int amount,
                             int level)
{
    Send("ArtifactResourceClaimed", [&] {
        return Parameters{{"resource_id", resource},
                          {"reward_id", rewardId},
                          {"reward_amount", amount},
                          {"resource_level", level}};
    });
}

void SeasonHangarProgress(std::string_view season, core::HangarId hangar, int floors, bool hasPass,
                          engine::DateTime joined)
{
    Send("LiveOpsHangarProgress", [&] {
        return Parameters{{"event_id", season},
                          {"hangar_id", hangar},
                          {"current_floor", floors},
                          {"pass_bought", hasPass},
                          SecondsSince("time_played_since_started", joined)};
    });
}
void SeasonPassBought(std::string_view season, core::HangarId hangar, int floors)
{
    Send("LiveOpsPassBought", [&] {
        return Parameters{{"event_id", season}, {"hangar_id", hangar}, {"current_floor", floors}};
    });
}
void SeasonStatusProgress(std::string_view season, std::string_view status, engine::DateTime joined)
{
    Send("LiveOpsStatusProgress", [&] {
        return Parameters{
            {"event_id", season}, {"status", status}, SecondsSince("time_played_since_started", joined)};
    });
}

} // namespace progression::Analytics
