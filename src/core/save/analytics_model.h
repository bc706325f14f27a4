#pragma once

#include "engine/data/date_json.h"
#include "engine/scene/now.h"

#include <cstdint>

namespace core {

/// What is counted over the whole game.
struct AnalyticsModel {
    engine::DateTime firstPlayTimeUtc = engine::UtcNow();
    std::int64_t totalTimePlayed = 0;   // seconds
    std::int64_t sessionTimePlayed = 0; // seconds
    engine::SerializableDateTime lastTimePlayedUtc;
    int timesRequestedReview = 0;
    int cratesEarned = 0;
    int totalAdsWatched = 0;
    int itemsBought = 0;
    int iapBought = 0;
    int superWorkerCardsObtained = 0;
    int researchesBought = 0;
    int minigameSuccessInteractions = 0;
    int minigameFailureInteractions = 0;
    int dropItemsCollected = 0;
    int maximumPlatformLevel = 0;
    int maximumElevatorLevel = 0;
    int maximumDelivererLevel = 0;
    int maximumRocketSizeLaunched = 0;
    int workstationLevelSum = 0;
    int totalMysteryBatteryPurchases = 0;
    int totalMysterySuperWorkerPurchases = 0;
    int totalAdsDismissed = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("FirstPlayTimeUtcBinary", self.firstPlayTimeUtc);
        fields("TotalTimePlayed", self.totalTimePlayed);
        fields("SessionTimePlayed", self.sessionTimePlayed);
        fields("LastTimePlayedUtc", self.lastTimePlayedUtc);
        fields("TimesRequestedReview", self.timesRequestedReview);
        fields("CratesEarned", self.cratesEarned);
        fields("TotalAdsWatched", self.totalAdsWatched);
        fields("ItemsBought", self.itemsBought);
        fields("IAPBought", self.iapBought);
        fields("SuperWorkerCardsObtained", self.superWorkerCardsObtained);
        fields("ResearchesBought", self.researchesBought);
        fields("MinigameSuccessInteractions", self.minigameSuccessInteractions);
        fields("MinigameFailureInteractions", self.minigameFailureInteractions);
        fields("DropItemsCollected", self.dropItemsCollected);
        fields("MaximumPlatformLevel", self.maximumPlatformLevel);
        fields("MaximumElevatorLevel", self.maximumElevatorLevel);
        fields("MaximumDelivererLevel", self.maximumDelivererLevel);
        fields("MaximumRocketSizeLaunched", self.maximumRocketSizeLaunched);
        fields("WorkstationLevelSum", self.workstationLevelSum);
        fields("TotalMysteryBatteryPurchases", self.totalMysteryBatteryPurchases);
        fields("TotalMysterySuperWorkerPurchases", self.totalMysterySuperWorkerPurchases);
        fields("TotalAdsDismissed", self.totalAdsDismissed);
    }
};

} // namespace core
