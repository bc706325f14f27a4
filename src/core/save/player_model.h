/*
 * Holds what a save keeps of the player and gives it its stored form. Describe hands each listed
 * member to a visitor under a key, so one listing serves whatever walks the save, the range check
 * included. PlayerModel nests the other records, so a visit to it goes on into their lists.
 */
#pragma once

#include "core/save/daily_mission_models.h"
#include "core/save/inventory_model.h"
#include "core/save/purchase_models.h"
#include "core/save/wallet_models.h"
#include "engine/data/date_json.h"

#include <string>
#include <vector>

namespace core {

struct RewardsModel {
    int launchRocketRewardIndex = -1; // no longer used
    int dailyRewardIndex = 0;
    engine::DateTime nextDailyRewardTime;

    static void Describe(auto& self, auto& fields)
    {
        // AnyValue keeps the default of -1 as it is. Without it the usual range from 0 would
        // apply, and each load would log a warning and turn -1 into 0.
        fields("launchRocketRewardIndex", self.launchRocketRewardIndex, engine::AnyValue{});
        // Without a range of its own: -3 becomes 0, but nothing here ties the index to the number
        // of rewards there are.
        fields("dailyRewardIndex", self.dailyRewardIndex);
        fields("nextDailyRewardTime", self.nextDailyRewardTime);
    }
};

struct PlayerBundleModel {
    std::vector<std::string> consumedBundles;
    std::vector<std::string> consumedRegionalBundles;

    static void Describe(auto& self, auto& fields)
    {
        fields("consumedBundles", self.consumedBundles);
        fields("consumedRegionalBundles", self.consumedRegionalBundles);
    }
};

struct CustomizationModel {
    std::string portraitId;

    static void Describe(auto& self, auto& fields) { fields("portraitId", self.portraitId); }
};

/// What the player owns.
struct PlayerModel {
    HardCurrencyModel hardCurrency;
    SoftCurrencyModel softCurrency;
    // The same type as the wallet above, so only the key tells the two apart in a save.
    SoftCurrencyModel seasonSoftCurrency;
    AdCurrencyModel adCurrency;
    SkillCurrencyModel skillCurrency;
    ArtifactResourcesModel artifactResources;
    IAPModel iapModel;
    InventoryModel inventory;
    RewardsModel rewards;
    PiggyBankModel piggyBank;
    PlayerMissionsModel missions;
    PlayerBundleModel bundles;
    CustomizationModel customization;
    // Where old saves kept these two; migrations move them into the wallets.
    int currentAdCurrency = 0;
    int currentHardCurrency = 0;

    static void Describe(auto& self, auto& fields)
    {
        // The keys belong to the save format, so a member can be renamed freely but its key can't.
        fields("HardCurrency", self.hardCurrency);
        fields("SoftCurrency", self.softCurrency);
        fields("SeasonSoftCurrency", self.seasonSoftCurrency);
        fields("AdCurrency", self.adCurrency);
        fields("SkillCurrency", self.skillCurrency);
        fields("ArtifactResources", self.artifactResources);
        fields("IAPModel", self.iapModel);
        fields("Inventory", self.inventory);
        fields("Rewards", self.rewards);
        fields("PiggyBank", self.piggyBank);
        fields("Missions", self.missions);
        fields("Bundles", self.bundles);
        // Unlike the keys around it, this one begins with a small letter.
        fields("customization", self.customization);
        // Still listed so that the migrations find the amounts of old saves.
        fields("CurrentAdCurrency", self.currentAdCurrency);
        fields("CurrentHardCurrency", self.currentHardCurrency);
    }
};

} // namespace core
