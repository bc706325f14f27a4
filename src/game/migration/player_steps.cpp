#include "economy/balance/balance_of.h"
#include "economy/currency/artifact_wallets.h"
#include "economy/items/inventory.h"
#include "economy/items/item_ids.h"
#include "economy/tables/database_assets.h"
#include "foundation/random/choice.h"
#include "game/migration/letters.h"
#include "game/migration/steps.h"
#include "services/play_statistics.h"

#include <algorithm>
#include <charconv>
#include <string>
#include <string_view>

namespace game::Migration {

namespace {

using core::GameSaveModel;
using core::ItemInstance;
using economy::CatalogDatabase;
using foundation::SemanticVersion;

// Far above what anybody played; a damaged number must not keep the game from starting.
constexpr int MostMissions = 2000;
constexpr int MostBoxes = 1000;
constexpr std::uint32_t MostInStack = 1000;

/// The save's inventory as it is while a step runs: boxes draw their leaders from the save's own hangars.
struct MigrationInventory {
    services::PlayStatistics statistics;
    economy::Inventory inventory;

    explicit MigrationInventory(GameSaveModel& save)
        : statistics(save.analyticsModel),
          inventory(
              save.playerModel.inventory, statistics,
              economy::DropTablePrizeDrawer({
                  .availableHangars = [hangars = save.gameSessionModel.availableHangars] { return hangars; },
                  .availableWorkers = [] { return std::vector<std::string>(); },
              }))
    {
    }
};

/// Calls visit with the balance of each mission that was played in any hangar.
void ForEachMissionPlayed(const GameSaveModel& save, auto visit)
{
    const auto& balance = economy::BalanceOf(core::HangarId::FirstHangar, economy::TutorialRockets);
    for (const auto& hangar : save.GameInfoModels()) {
        const int missions = std::clamp(hangar->level, 2, 2 + MostMissions) - 2;
        for (int mission = 0; mission < missions; ++mission) {
            if (const economy::GameBalance* row = balance.TryGetGameBalance(hangar->hangarId, mission)) {
                visit(*row);
            }
        }
    }
}

struct KnownMission {
    std::string id;
    static void Describe(auto& self, auto& fields) { fields("id", self.id); }
};
struct KnownMissions {
    std::vector<KnownMission> missions;
    static void Describe(auto& self, auto& fields) { fields("missions", self.missions); }
};

/// Drops the daily missions that the game no longer has.
void CheckMissionsConsistency(GameSaveModel& save)
{
    const auto known =
        economy::DatabaseAssetCollection::Instance().FromJson<KnownMissions>("DailyMissions").missions;
    std::erase_if(save.playerModel.missions.dailyMissions, [&known](const auto& held) {
        return std::ranges::find(known, held->missionId, &KnownMission::id) == known.end();
    });
}

void To_1_13_0(GameSaveModel& save)
{
    MigrationInventory migration(save);
    const int boxes = std::min(Count(save.gameSessionModel.totalRocketsLaunched) / 15, MostBoxes);
    for (int i = 0; i < boxes; ++i) {
        migration.inventory.Add("launch_chest_01");
    }
}

void To_1_16_0(GameSaveModel& save)
{
    int& currency = save.playerModel.currentAdCurrency;
    currency = Saturated(0LL + currency + Count(save.analyticsModel.totalAdsWatched));
}

void To_1_17_0(GameSaveModel& save)
{
    save.playerModel.currentAdCurrency = Saturated(5LL * save.playerModel.currentAdCurrency);
}

void To_1_19_0(GameSaveModel& save)
{
    core::PlayerModel& player = save.playerModel;
    const economy::ArtifactResourcesManager resources(player.artifactResources);
    ForEachMissionPlayed(save, [&resources](const economy::GameBalance& row) {
        resources.GetWallet(row.resourceRewardType)
            .EarnSilent(row.resourceRewardAmount, economy::CurrencyEarnSource::Migration);
    });
    if (player.currentAdCurrency > 14) {
        player.currentAdCurrency = Saturated(player.currentAdCurrency + 100LL);
    }
    CheckMissionsConsistency(save);

    const core::GlobalCurrency& old = save.gameSessionModel.globalCurrency;
    player.softCurrency.totalEarned = old.totalEarned;
    player.softCurrency.current = old.GetPlanetCurrency(0);
    player.hardCurrency.totalEarned = player.hardCurrency.current = player.currentHardCurrency;
    player.adCurrency.totalEarned = player.adCurrency.current = player.currentAdCurrency;
}

/// Sets the resources' wallets to what all missions played have brought.
void CountResources(GameSaveModel& save)
{
    std::map<core::ArtifactResource, long long> sums;
    ForEachMissionPlayed(save, [&sums](const economy::GameBalance& row) {
        sums[row.resourceRewardType] += row.resourceRewardAmount;
    });
    auto& wallets = save.playerModel.artifactResources.walletModels;
    for (const auto& [resource, sum] : sums) {
        auto wallet =
            std::ranges::find_if(wallets, [&](const auto& saved) { return saved->resource == resource; });
        if (wallet == wallets.end()) {
            wallet = wallets.insert(wallet, std::make_shared<core::ArtifactResourcesWalletModel>());
            (*wallet)->resource = resource;
        }
        (*wallet)->totalEarned = (*wallet)->current = Saturated(sum);
    }
}

int PiggyBankOf(const GameSaveModel& save)
{
    return Saturated(save.playerModel.piggyBank.currentReward +
                     4LL * Count(save.gameSessionModel.totalRocketsLaunched));
}

void To_1_21_0(GameSaveModel& save)
{
    core::PiggyBankModel& bank = save.playerModel.piggyBank;
    bank.totalEarned = bank.current = PiggyBankOf(save);
}

// What the items of the old worker system have become.
constexpr std::pair<std::string_view, std::string_view> ReplacedItems[] = {
    {"launch_chest_02", "launch_chest_00"},
    {"launch_chest_03", "launch_chest_01"},
    {"super_launch_chest_00", "launch_chest_01"},
    {"boost_income_region_00", "boost_income_local_00"},
    {"boost_income_region_01", "boost_income_local_01"},
    {"boost_income_region_02", "boost_income_local_02"},
    {"boost_income_region_03", "boost_income_local_03"},
    {"boost_income_region_04", "boost_income_local_04"},
    {"boost_income_region_05", "boost_income_local_05"},
    {"ad_boost_income_region_00", "ad_boost_income_local_03"},
    {"ad_boost_income_local_00", "ad_boost_income_local_04"},
    {"ad_boost_income_local_01", "ad_boost_income_local_04"},
};
constexpr std::string_view RemovedItems[] = {"tutorial_chest_02", "tutorial_chest_03",
                                             "shop_legendary_worker_chest_00", "test_crate", "test_crate_2"};

std::string_view ReplacementOf(const std::string& itemId)
{
    const auto found =
        std::ranges::find(ReplacedItems, itemId, &std::pair<std::string_view, std::string_view>::first);
    return found == std::end(ReplacedItems) ? std::string_view() : found->second;
}

/// How many leader cards an old worker is worth.
int CardsFor(const ItemInstance& worker)
{
    constexpr std::pair<std::string_view, int> cards[] = {
        {"common", 6}, {"rare", 8}, {"epic", 12}, {"legendary", 22}};
    const std::string_view rarity = std::string_view(worker.itemId).substr(0, worker.itemId.find('_'));
    const auto found = std::ranges::find(cards, rarity, &std::pair<std::string_view, int>::first);
    return found == std::end(cards) || worker.itemId.find('_') == std::string::npos ? 0 : found->second;
}

/// The leaders that the player could have by now.
std::vector<std::string> LeadersWithinReach(const GameSaveModel& save)
{
    const auto& hangars = save.gameSessionModel.availableHangars;
    std::vector<std::string> leaders;
    for (const economy::CatalogItem* item :
         CatalogDatabase::Instance().ItemsOf(economy::ItemClass::SuperWorker)) {
        const economy::SuperWorkerBalance* leader = economy::Leaders().GetBalance(item->ItemId(), 0);
        if (leader && item->ItemId() != core::GameInfoModel::DefaultSuperWorkerId &&
            std::ranges::find(hangars, leader->unlockAt) != hangars.end()) {
            leaders.push_back(item->ItemId());
        }
    }
    return leaders;
}

/// Workers became leaders: old workers turn into cards, old items into those that took their place.
void ReplaceWorkers(GameSaveModel& save)
{
    auto& owned = save.playerModel.inventory.inventory;
    core::RecordList<ItemInstance> kept;
    std::vector<std::string> replacements;
    std::vector<std::string> boxes;
    int cards = 0;
    for (const auto& item : owned) {
        if (const std::string_view replacement = ReplacementOf(item->itemId); !replacement.empty()) {
            const std::uint32_t count = std::clamp(item->remainingUses, 1U, MostInStack);
            replacements.insert(replacements.end(), count, std::string(replacement));
        } else if (std::ranges::find(RemovedItems, item->itemId) != std::end(RemovedItems)) {
            continue;
        } else if (item->itemClass == "WorkerCatalogItem") {
            cards += CardsFor(*item);
        } else if (item->itemClass == "LootBoxCatalogItem" &&
                   CatalogDatabase::Instance().FindItem(item->itemId)) {
            boxes.push_back(item->itemId);
        } else {
            kept.push_back(item);
        }
    }
    owned = std::move(kept);

    MigrationInventory migration(save);
    economy::Inventory& inventory = migration.inventory;
    for (const economy::ItemReference& item : inventory.Add(replacements)) {
        if (item->itemClass == "LootBoxCatalogItem") {
            inventory.OpenLootBox(item);
        }
    }
    inventory.Add(boxes); // unopened, with contents of today

    const std::vector<std::string> leaders = LeadersWithinReach(save);
    const std::string given(economy::ItemIds::TutorialSuperWorker);
    for (int i = 0; i < cards; ++i) {
        inventory.Add(leaders.empty() ? given : foundation::Random(leaders));
    }
    inventory.Add(given, 10);
    CheckMissionsConsistency(save);
}

void To_1_22_2(GameSaveModel& save)
{
    core::PlayerModel& player = save.playerModel;
    player.piggyBank.current = std::max(player.piggyBank.current, PiggyBankOf(save));
    if (save.analyticsModel.firstPlayTimeUtc >= engine::DateTime(2019, 6, 12)) {
        return;
    }
    const int reward = Saturated(50LL * Count(save.gameSessionModel.totalRocketsLaunched));
    Send({save.id, reward, core::CurrencyType::Hard,
          "Dear Player,\n\nRecently we've updated the workers system to a entire new "
          "and ambitious system that changes "
          "many mechanics.\nWe've already given you some new worker cards based on how "
          "many workers you had on the "
          "previous versions, but that was not enough.\nTo compensate you even further, "
          "we are giving you some extra "
          "Space Cash, so you can buy your own team and enjoy the new system!\n\nThanks "
          "for playing,\nCobaltline Team"});
    Earn(player.hardCurrency, reward);
}

/// The bundle that an old purchase of a region's pack names: the number before its product's id.
int RegionBundleOf(const std::string& oldInstanceId)
{
    int bundle = 0;
    const char* end = oldInstanceId.data() + std::min(oldInstanceId.find("com."), oldInstanceId.size());
    const auto result = std::from_chars(oldInstanceId.data(), end, bundle);
    return result.ptr == end && end != oldInstanceId.data() + oldInstanceId.size() ? bundle : 0;
}

void To_1_35_0(GameSaveModel& save)
{
    constexpr std::string_view packs = "com.quorvane.cobaltline.bundle.pack";
    core::PlayerModel& player = save.playerModel;
    player.bundles = {};
    for (const auto& purchase : player.iapModel.purchaseHistory) {
        if (purchase->productId == "com.quorvane.cobaltline.hardcurrency.piggybank") {
            player.piggyBank.IncreaseLevel();
        }
        if (!purchase->productId.starts_with(packs)) {
            continue;
        }
        const std::string pack = purchase->productId.substr(packs.size());
        if (pack.size() == 1 && pack >= "1" && pack <= "6") {
            purchase->productInstanceId = "Shop-0-0";
        } else if (pack == "7" || pack == "8" || pack == "9" || pack == "10") {
            purchase->productInstanceId =
                "Region-0-" + std::to_string(RegionBundleOf(purchase->productInstanceId));
        }
    }
}

} // namespace

std::vector<core::GameSaveMigrator> PlayerSteps()
{
    constexpr auto type = core::MigrationType::Player;
    return {{SemanticVersion("1.13.0"), type, To_1_13_0},
            {SemanticVersion("1.14.1"), type, CheckMissionsConsistency},
            {SemanticVersion("1.16.0"), type, To_1_16_0},
            {SemanticVersion("1.17.0"), type, To_1_17_0},
            {SemanticVersion("1.19.0"), type, To_1_19_0},
            {SemanticVersion("1.20.0"), type, CheckMissionsConsistency},
            {SemanticVersion("1.20.0"), type, CountResources},
            {SemanticVersion("1.21.0"), type, To_1_21_0},
            {SemanticVersion("1.22.0"), type, ReplaceWorkers},
            {SemanticVersion("1.22.2"), type, To_1_22_2},
            {SemanticVersion("1.35.0"), type, To_1_35_0},
            {SemanticVersion("1.39.0"), type, CheckMissionsConsistency}};
}

} // namespace game::Migration
