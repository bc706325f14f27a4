#pragma once

#include "core/save/analytics_model.h"
#include "core/types/workstation.h"
#include "engine/base/event.h"

namespace services {

/// Counts what the player does over the whole game, in its saved record. Reading goes through the record.
class PlayStatistics {
public:
    explicit PlayStatistics(core::AnalyticsModel& theModel)
        : lastTimePlayedUtc(theModel.lastTimePlayedUtc), model(theModel)
    {
    }

    const core::AnalyticsModel& Model() const { return model; }
    /// As it was when the game started.
    const engine::SerializableDateTime lastTimePlayedUtc;

    void UpdateTotalPlayTime(std::int64_t seconds);
    void UpdateSessionTime(std::int64_t seconds) { model.sessionTimePlayed += seconds; }
    void ResetSessionTime() { model.sessionTimePlayed = 0; }
    void AskForReview() { ++model.timesRequestedReview; }
    void ResetAskForReview() { model.timesRequestedReview = 0; }
    void EarnLootBox() { ++model.cratesEarned; }
    void OnAdWatched();
    void DismissAd();
    void BuyItem() { ++model.itemsBought; }
    void BuyIAP() { ++model.iapBought; }
    void EarnSuperWorkerCards(int amount) { model.superWorkerCardsObtained += amount; }
    void BuyResearches(int amount) { model.researchesBought += amount; }
    void CompleteMinigameInteraction(bool completed);
    void CollectDropItem();
    void UpgradeWorkArea(core::Workstation workstation, int currentLevel, int upgradeCount);
    void LaunchRocket(int floors);
    void BuyMysteryBattery() { ++model.totalMysteryBatteryPurchases; }
    void BuyMysterySuperWorker() { ++model.totalMysterySuperWorkerPurchases; }

    engine::Event<> OnAdWatchedReceived;
    /// The player did without what an ad would have brought.
    engine::Event<> OnAdDismissed;
    engine::Event<bool> OnMinigameInteraction; // whether it was caught
    engine::Event<> OnDropItemCollected;

private:
    core::AnalyticsModel& model;
};

} // namespace services
