#include "core/save/game_save_file.h"
#include "core/save/ranges.h"
#include "economy/balance/balance_of.h"
#include "game/migration/letters.h"
#include "game/migration/steps.h"

#include <doctest/doctest.h>

using namespace core;
using foundation::Number;
using foundation::SemanticVersion;

namespace {

GameSaveModel SaveOf(const char* version, int rockets = 1)
{
    GameSaveModel save;
    save.SetVersion(SemanticVersion(version));
    save.gameSessionModel.totalRocketsLaunched = rockets;
    save.analyticsModel.firstPlayTimeUtc = engine::DateTime(2020, 1, 1);
    return save;
}

SemanticVersion Migrate(GameSaveModel& save)
{
    return GameSaveMigration::Migrate(save, game::Migration::AllSteps());
}

void Own(GameSaveModel& save, const char* itemClass, std::initializer_list<const char*> ids)
{
    for (const char* id : ids) {
        auto item = std::make_shared<ItemInstance>();
        item->itemId = id;
        item->itemClass = itemClass;
        item->remainingUses = 1;
        save.playerModel.inventory.inventory.push_back(std::move(item));
    }
}

int Uses(const GameSaveModel& save, std::string_view itemClass, std::string_view id = {})
{
    int uses = 0;
    for (const auto& item : save.playerModel.inventory.inventory) {
        if (item->itemClass == itemClass && (id.empty() || item->itemId == id)) {
            uses += static_cast<int>(item->remainingUses);
        }
    }
    return uses;
}

} // namespace

TEST_CASE(
    "a save of the present version isn't touched, one from before the leaders without a rocket starts afresh")
{
    GameSaveModel present = SaveOf("1.49.0");
    present.UpdateVersionHistory();
    const std::string before = engine::ToJson(present);
    Migrate(present);
    CHECK(engine::ToJson(present) == before);
    GameSaveModel last = SaveOf("1.48.0", 50);
    CHECK(Migrate(last) == SemanticVersion("1.48.0"));
    CHECK(last.gameSessionModel.totalRocketsLaunched == 50);

    GameSaveModel idle = SaveOf("1.21.0", 0);
    CHECK(Migrate(idle) == SemanticVersion::ZeroVersion);
}

TEST_CASE("researches that changed are refunded, with one letter")
{
    GameSaveModel save = SaveOf("1.22.3");
    auto& researches = save.gameSessionModel.globalResearchModel.researches;
    for (const auto& [id, amount] :
         {std::pair(10, 10), std::pair(11, 10), std::pair(12, 5), std::pair(19, 1)}) {
        researches.push_back(
            std::make_shared<ActiveResearchModel>(ActiveResearchModel{static_cast<ResearchId>(id), amount}));
    }
    for (int i = 0; i < 3; ++i) {
        save.GetGameInfo(HangarId(0, i))->elevator->locked = false;
    }
    GameSaveModel cloud;
    REQUIRE(engine::FromJson(engine::ToJson(save), cloud));
    Migrate(save);
    Migrate(cloud); // the same save: no second letter

    CHECK(researches.size() == 3);
    CHECK(save.playerModel.hardCurrency.current == 4750 + 4650 + 1650);
    CHECK(save.playerModel.adCurrency.totalEarned == 500);
    CHECK(save.analyticsModel.researchesBought == 21);
    CHECK(save.analyticsModel.workstationLevelSum == 3);
    CHECK(game::TakeLetters(SaveOf("1.48.0").id).empty());
    const auto letters = game::TakeLetters(save.id);
    REQUIRE(letters.size() == 2);
    CHECK(letters[0].amount == 11050);
    CHECK(letters[1].currency == CurrencyType::Ad);
    CHECK(game::TakeLetters(save.id).empty());
}

TEST_CASE("hangars in states that no longer exist go on with the launch, and old levels are mended")
{
    GameSaveModel save = SaveOf("1.19.0");
    const auto fuelling = save.GetGameInfo(HangarId(0, 0));
    fuelling->currentObjective->state = static_cast<ObjectiveStateEnum>(1);
    for (int i = 0; i < 5; ++i) {
        fuelling->floors.push_back(std::make_shared<Floor>(i));
    }
    const auto unplayed = save.GetGameInfo(HangarId(0, 1));
    unplayed->level = -1;
    unplayed->currentRocketBuildObjective->state = static_cast<RocketBuildObjectiveStateEnum>(3);
    Migrate(save);

    CHECK(fuelling->currentObjective->state == ObjectiveStateEnum::RocketLaunchObjectiveState);
    CHECK_FALSE(fuelling->currentObjective->IsComplete());
    CHECK_FALSE(fuelling->elevator->locked); // its crews go on working
    CHECK_FALSE(fuelling->floors[2]->locked);
    CHECK(fuelling->floors[3]->locked);
    CHECK(fuelling->HasVisitedHangar());
    CHECK(unplayed->elevator->locked);
    CHECK(unplayed->currentObjective->state == ObjectiveStateEnum::RocketLaunchObjectiveState);
    CHECK(unplayed->level == 2);
    CHECK_FALSE(unplayed->HasVisitedHangar());
}

TEST_CASE("an old save's file comes out whole")
{
    GameSaveModel save;
    REQUIRE(engine::FromJson(R"({
        "id": "0a", "Version": {"versionText": "1.18.9"},
        "PlayerModel": {
            "PiggyBank": {"totalEarned": 1, "current": 1, "currentReward": 100},
            "Inventory": {"inventory": [
                {"ItemId": "epic_worker_1", "ItemClass": "WorkerCatalogItem", "RemainingUses": 1, "ItemInstanceId": "1"},
                {"ItemId": "misc_iap_no_ads", "ItemClass": "NoAdsCatalogItem", "RemainingUses": 1, "ItemInstanceId": "2"}]},
            "CurrentAdCurrency": 14, "CurrentHardCurrency": 333},
        "AnalyticsModel": {"FirstPlayTimeUtcBinary": 5247000000000000000},
        "GameSessionModel": {
            "GlobalCurrency": {"TotalEarned": {"decimalValue": 9, "powerValue": 3},
                "hangars": [{"planet": 0, "currency": {"decimalValue": 7, "powerValue": 2}}]},
            "TotalRocketsLaunched": 46,
            "RandomRewards": {"iteration": 3, "totalRewardedCount": 1},
            "GlobalResearchModel": {"globalResearches": [{"researchId": 12, "currentResearchAmount": 3}]}},
        "gameInfoModelsList": [{"HangarId": {"planet": 0, "hangar": 0}, "Level": 3,
            "CurrentObjective": {"state": 1}, "Elevator": {"Level": 12},
            "Floors": [{"Level": 20, "Workers": [{"model": {"ItemInstanceId": "1"}}]}, {}, {}]}]
        })",
                             save));
    Migrate(save);
    CheckRanges(save);

    const PlayerModel& player = save.playerModel;
    CHECK(player.hardCurrency.current == 333 + 46 * 50 + 150 + 240 + 330);
    CHECK(player.adCurrency.current == 14);
    CHECK(player.softCurrency.current == Number(7, 2) + Number(10, 1));
    CHECK(player.softCurrency.totalEarned == Number(9, 3) + Number(10, 1));
    CHECK(player.piggyBank.totalEarned == 100 + 4 * 46);
    CHECK(Uses(save, "SuperWorkerCatalogItem") == 12 + 10);
    CHECK(Uses(save, "NoAdsCatalogItem") == 1);
    CHECK(save.gameSessionModel.randomRewards.totalRewardedCount == 2);
    CHECK(save.gameSessionModel.tutorial.sequences.front()->completed);
    const GameInfoModel& hangar = *save.GameInfoModels().front();
    CHECK(hangar.currentObjective->state == ObjectiveStateEnum::RocketLaunchObjectiveState);
    CHECK(hangar.elevator->level == 12);
    CHECK_FALSE(hangar.floors[0]->locked); // his crews go on working
    CHECK(hangar.floors[0]->workers.empty());
    CHECK(hangar.floors[1]->locked);
    CHECK(save.analyticsModel.workstationLevelSum == 12 + 1 + 20);
    game::TakeLetters(save.id);
}

TEST_CASE("the wallets take over what very old saves held elsewhere")
{
    GameSaveModel save = SaveOf("1.15.0", 44);
    save.playerModel.currentAdCurrency = 3;
    save.playerModel.currentHardCurrency = 70;
    save.analyticsModel.totalAdsWatched = 10;
    save.gameSessionModel.globalCurrency.hangars = {{0, Number(7, 3)}};
    save.playerModel.piggyBank.currentReward = 100;
    const auto hangar = save.GetGameInfo(HangarId::FirstHangar);
    hangar->level = 5;
    const economy::BalanceDatabase& balance =
        economy::BalanceOf(HangarId::FirstHangar, economy::TutorialRockets);
    int resources = 0;
    for (int mission = 0; mission < 3; ++mission) {
        resources += balance.GetGameBalance(HangarId::FirstHangar, mission).resourceRewardAmount;
    }
    Migrate(save);

    const PlayerModel& player = save.playerModel;
    CHECK(player.adCurrency.current == 165);
    CHECK(player.hardCurrency.current == 70);
    CHECK(player.softCurrency.current == Number(7, 3) + Number(10, 1));
    CHECK(player.piggyBank.current == 100 + 4 * 44);
    int held = 0;
    for (const auto& wallet : player.artifactResources.walletModels) {
        held += wallet->current;
    }
    CHECK(held == resources);
}

TEST_CASE("old workers become leader cards, and old items what took their place")
{
    GameSaveModel save = SaveOf("1.21.0");
    Own(save, "WorkerCatalogItem", {"rare_worker_01", "rare_worker_02", "legendary_worker_03", "odd"});
    Own(save, "LootBoxCatalogItem", {"launch_chest_03", "launch_chest_00", "test_crate"});
    Own(save, "IncomeBoostCatalogItem",
        {"boost_income_local_01", "boost_income_region_00", "boost_income_region_00"});
    save.playerModel.inventory.inventory.back()->remainingUses = 5;
    Migrate(save);

    CHECK(Uses(save, "WorkerCatalogItem") == 0);
    CHECK(Uses(save, "SuperWorkerCatalogItem") >= 38 + 10); // the opened box holds some, too
    CHECK(Uses(save, "SuperWorkerCatalogItem", "super_worker_01") >= 10);
    CHECK(Uses(save, "SuperWorkerCatalogItem", "super_worker_00") == 0);
    CHECK(Uses(save, "LootBoxCatalogItem") == 1);
    CHECK(Uses(save, "LootBoxCatalogItem", "launch_chest_00") == 1);
    CHECK(Uses(save, "IncomeBoostCatalogItem", "boost_income_region_00") == 0);
    CHECK(Uses(save, "IncomeBoostCatalogItem", "boost_income_local_00") >= 6);
    CHECK(Uses(save, "IncomeBoostCatalogItem", "boost_income_local_01") >= 1);
}

TEST_CASE("old purchases get the names of today's bundles")
{
    GameSaveModel save = SaveOf("1.34.0");
    save.playerModel.bundles.consumedBundles = {"1"};
    const std::string pack = "com.quorvane.cobaltline.bundle.pack";
    const std::tuple<std::string, std::string, std::string> purchases[] = {
        {pack + "1", "", "Shop-0-0"},
        {pack + "7", "3" + pack + "7", "Region-0-3"},
        {pack + "10", "none", "Region-0-0"},
        {pack + "8", "x" + pack + "8", "Region-0-0"},
        {pack + "11", "as it was", "as it was"},
        {"com.quorvane.cobaltline.hardcurrency.piggybank", "", ""},
    };
    for (const auto& [product, old, expected] : purchases) {
        auto purchase = std::make_shared<IAPPurchaseHistory>();
        purchase->productId = product;
        purchase->productInstanceId = old;
        save.playerModel.iapModel.purchaseHistory.push_back(std::move(purchase));
    }
    Migrate(save);
    for (size_t i = 0; i < std::size(purchases); ++i) {
        CHECK(save.playerModel.iapModel.purchaseHistory[i]->productInstanceId == std::get<2>(purchases[i]));
    }
    CHECK(save.playerModel.piggyBank.level == 1);
    CHECK(save.playerModel.bundles.consumedBundles.empty());
}

TEST_CASE("no number in an old save keeps the game from starting")
{
    for (const int extreme : {std::numeric_limits<int>::min(), std::numeric_limits<int>::max()}) {
        GameSaveModel save = SaveOf("1.12.0", extreme);
        save.analyticsModel.firstPlayTimeUtc = engine::DateTime(2019, 1, 1);
        save.analyticsModel.totalAdsWatched = extreme;
        save.playerModel.currentAdCurrency = extreme;
        save.playerModel.piggyBank.currentReward = extreme;
        save.GetGameInfo(HangarId::FirstHangar)->level = extreme;
        CHECK(Migrate(save) == SemanticVersion("1.12.0"));
        CHECK(save.Version() == SemanticVersion("1.49.0"));
        game::TakeLetters(save.id);
    }
}
