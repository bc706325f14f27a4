#pragma once

#include "core/types/currency_type.h"
#include "core/types/hangar_id.h"
#include "engine/base/date_time.h"

#include <string_view>

namespace progression::Analytics {

void PlayerProgression();
void LoginRewardClaimed(int day);
void RocketsLaunched(int count);
void AskForReview(std::string_view source, bool result);

void DailyMissionsEnter();
void ReplaceDailyMission(std::string_view oldMission, float oldProgress, std::string_view newMission,
                         int cost);
void ClaimDailyMission(std::string_view missionId, engine::DateTime startDate);
void ArtifactResourceEnter();
void ArtifactResourceClaimed(core::ArtifactResource resource, std::string_view rewardId, int amount,
                             int level);

void SeasonHangarProgress(std::string_view season, core::HangarId hangar, int floors, bool hasPass,
                          engine::DateTime joined);
void SeasonPassBought(std::string_view season, core::HangarId hangar, int floors);
void SeasonStatusProgress(std::string_view season, std::string_view status, engine::DateTime joined);

} // namespace progression::Analytics
