#include "economy/balance/balance_of.h"
#include "economy/game_fixture.h"
#include "economy/items/catalog.h"
#include "economy/items/inventory.h"
#include "economy/items/prize_drawer.h"
#include "economy/tables/database_assets.h"
#include "expected_errors.h"
#include "services/play_statistics.h"
#include "services/remote_value.h"

#include <doctest/doctest.h>

#include <set>

using namespace economy;
using core::CurrencyType;

namespace {

const CatalogDatabase& Catalog()
{
    return CatalogDatabase::Instance();
}

DropTable Table(std::string id, std::vector<DropTableNode> nodes)
{
    return {std::move(id), std::move(nodes)};
}

DropTablePrizeDrawer Drawer(std::vector<core::HangarId> hangars, std::vector<std::string> owned,
                            const CatalogDatabase& catalog = Catalog())
{
    static foundation::RandomProvider random(7);
    return DropTablePrizeDrawer({[=] { return hangars; }, [=] { return owned; }}, catalog, random);
}

std::set<std::string> Kinds(const std::vector<std::string>& items)
{
    return {items.begin(), items.end()};
}

} // namespace

TEST_CASE("a price is hard currency before ad currency before nothing")
{
    CatalogItemModel record;
    record.itemClass = "NoAdsCatalogItem";
    struct {
        int hard, ad;
        CurrencyType type;
        int amount;
    } const cases[] = {
        {30, 5, CurrencyType::Hard, 30}, {0, 5, CurrencyType::Ad, 5}, {0, 0, CurrencyType::Soft, 0}};
    for (const auto& expected : cases) {
        record.virtualCurrencyPrices = {expected.hard, expected.ad};
        const Currency price = CatalogItem(record).Price();
        CHECK(price.type == expected.type);
        CHECK(price.IntValue() == expected.amount);
    }
}

TEST_CASE("a catalogue refuses what would go wrong later")
{
    const ExpectedErrors errors{"Failed to create PetCatalogItem."};
    CatalogItemModel good;
    good.itemClass = "NoAdsCatalogItem";
    good.itemId = "a";
    CatalogItemModel strange = good;
    strange.itemClass = "PetCatalogItem";
    strange.itemId = "b";
    CHECK(CatalogDatabase({"", {good, strange}, {}}).Items().size() == 1);
    CHECK_THROWS(CatalogDatabase({"", {good, good}, {}}));

    const DropTable first = Table("first", {{"TableId", "second", 1}});
    CHECK_THROWS(CatalogDatabase({"", {}, {first, Table("second", {{"TableId", "first", 1}})}}));
    CHECK_NOTHROW(CatalogDatabase({"", {}, {first, Table("second", {{"ItemId", "x", 1}})}}));
}

TEST_CASE("drop tables give items, also through other tables")
{
    const DropTable inner = Table("inner", {{"ItemId", "a", 1}, {"ItemId", "never", 0}, {"ItemId", "b", 3}});
    const DropTable outer = Table("outer", {{"TableId", "inner", 1}});
    const CatalogDatabase catalog({"", {}, {inner, outer}});
    const auto drawer = Drawer({}, {}, catalog);
    CHECK(Kinds(drawer.DrawItems("outer", 200)) == std::set<std::string>{"a", "b"});
    CHECK(drawer.DrawItems(Table("empty", {}), 3, nullptr).empty());
}

TEST_CASE("leader tables give leaders whom the player can use, few at a time")
{
    const auto& table = Catalog().GetDropTable(DropTable::SuperWorkerTable);
    const PrizeDrawSettings all{table.tableId, 99, 99};
    CHECK(Kinds(Drawer({{0, 0}}, {}).DrawItems(table, 50, &all)) == std::set<std::string>{"super_worker_01"});
    CHECK(Kinds(Drawer({{0, 0}}, {"super_worker_12"}).DrawItems(table, 50, &all)).size() == 2);
    // Without any hangar there still is somebody.
    CHECK(Drawer({}, {}).DrawItems(table, 5, &all).size() == 5);

    std::set<std::size_t> varieties;
    for (int i = 0; i < 50; ++i) {
        const PrizeDrawSettings oneOrTwo{table.tableId, 1, 3};
        varieties.insert(Kinds(Drawer({{0, 0}, {0, 1}, {0, 2}}, {}).DrawItems(table, 40, &oneOrTwo)).size());
    }
    CHECK(varieties == std::set<std::size_t>{1, 2});
}

TEST_CASE("boxes for rewards hold more kinds the larger they are")
{
    const DropTableContainerData data{{{1, 5, 1, 2}, {2, 20, 3, 4}, {3, 10, 2, 3}}};
    CHECK(data.SettingsForAmount(7).minVariety == 2);
    CHECK(data.SettingsForAmount(10).minVariety == 2);
    CHECK(data.SettingsForAmount(25).minVariety == 2);
    CHECK(data.SettingsForAmount(5).minVariety == 1);
}

TEST_CASE("leader boxes grow with each region")
{
    using ContainerRewardCountCalculator::GetCount;
    const std::vector<core::HangarId> third{{0, 0}, {3, 0}};
    CHECK(GetCount(third, "super_worker_table", 5) == 8);
    CHECK(GetCount(third, "super_worker_table", 200) == 230);
    CHECK(GetCount(third, "battery_small_table", 5) == 5);
    CHECK(GetCount({}, "super_worker_table", 5) == 5);
    SetRemotely("superWorkerDropTableGrowthRatioPerStep", "1e30");
    CHECK(GetCount(third, "super_worker_table", 5) == 35);
    CHECK(GetCount(third, "super_worker_table", 2'000'000'000) == 10'000);
    SetRemotely({}, {}); // taken back
}

TEST_CASE("stacks grow, single things don't, and every addition is told once it is complete")
{
    const ExpectedErrors errors{"Catalog item not found. Id: nothing_00"};
    GameFixture game;
    Inventory& inventory = game.owner.inventory;
    std::vector<std::pair<std::uint32_t, int>> told;
    const auto subscription = inventory.OnSuperWorkersObtained.Subscribe(
        [&](const ItemReference& leader, int cards) { told.emplace_back(leader->remainingUses, cards); });
    for (int i = 0; i < 3; ++i) {
        inventory.Add("super_worker_01", 2);
    }
    CHECK(told == std::vector<std::pair<std::uint32_t, int>>{{2, 2}, {4, 2}, {6, 2}});
    CHECK(game.analyticsModel.superWorkerCardsObtained == 6);

    CHECK_THROWS(inventory.Add("launch_chest_00", 2));
    CHECK_THROWS(inventory.Add("launch_chest_00", -1));
    CHECK_THROWS(inventory.Add("nothing_00"));
    CHECK_FALSE(inventory.HasItem("launch_chest_00"));

    const std::vector<std::string> ids{"super_worker_01", "launch_chest_00", "super_worker_01"};
    const auto added = inventory.Add(ids);
    REQUIRE(added.size() == 2);
    CHECK(added[0]->remainingUses == 8);

    for (int i = 0; i < 8; ++i) {
        CHECK(inventory.Remove(added[0]));
    }
    CHECK_FALSE(inventory.HasItem("super_worker_01"));
    CHECK_FALSE(inventory.Remove(added[0]));
}

TEST_CASE("a box opens once")
{
    GameFixture game;
    Inventory& inventory = game.owner.inventory;
    std::string consumed;
    const auto subscription = inventory.OnLootBoxConsumed.Subscribe([&](const std::string& id) {
        consumed = id;
        CHECK(inventory.HasItem("super_worker_01"));
    });
    const ItemReference box = inventory.Add("tutorial_chest_00");
    const OpenedItems opened = inventory.OpenLootBox(box);
    REQUIRE(opened.size() == 1);
    CHECK(opened[0].itemId == "super_worker_01");
    CHECK(opened[0].count == 5);
    CHECK(consumed == "tutorial_chest_00");
    CHECK(inventory.OpenLootBox(box).empty());
    CHECK(inventory.FindByItemId("super_worker_01")->remainingUses == 5);

    // Each box knows what the player had before the next one was opened.
    const OpenedItems next = inventory.OpenLootBox(inventory.Add("tutorial_chest_00"));
    CHECK(opened[0].owned == 5);
    CHECK(next[0].owned == 10);
}

TEST_CASE("a battery is used up only when it starts")
{
    GameFixture game;
    Inventory& inventory = game.owner.inventory;
    const ItemReference battery = inventory.Add("boost_income_local_09");
    CHECK_FALSE(inventory.ApplyIncomeBoost(battery));
    float started = 0;
    Context().activateGlobalBoost = [&](const IncomeBoost& boost) {
        CHECK(boost.id == "boost_income_local_09");
        started += boost.multiplier;
        return true;
    };
    CHECK(inventory.ApplyIncomeBoost(battery));
    CHECK_FALSE(inventory.ApplyIncomeBoost(battery));
    CHECK(started == 4);
}

TEST_CASE("a damaged inventory is mended, not refused")
{
    const ExpectedErrors errors{"Two items share the id same"};
    core::InventoryModel model;
    for (const char* id : {"super_worker_01", "super_worker_02"}) {
        model.inventory.push_back(std::make_shared<core::ItemInstance>());
        model.inventory.back()->itemId = id;
        model.inventory.back()->itemInstanceId = "same";
    }
    model.inventory.push_back(nullptr);
    core::AnalyticsModel analytics;
    services::PlayStatistics statistics(analytics);
    const Inventory inventory(model, statistics);
    REQUIRE(inventory.Items().size() == 2);
    CHECK(inventory.FindByInstanceId("same")->itemId == "super_worker_01");
    CHECK(inventory.FindByItemId("super_worker_02")->itemInstanceId != "same");
}

TEST_CASE("the shipped catalogue keeps to its rules")
{
    const std::set<std::string> openable{"super_worker_", "boost_income_"};
    CHECK(Catalog().ItemsOf(ItemClass::IncomeBoost).size() == 21);
    CHECK(Catalog().ItemsOf(ItemClass::LootBox).size() == 20);
    for (const auto& leader : Leaders().Configs()) {
        CHECK(Catalog().GetCatalogItem(leader.id).IsStackable());
    }
    const auto anywhere = Drawer({{0, 0}, {3, 0}, {10, 0}}, {});
    for (const CatalogItem* box : Catalog().ItemsOf(ItemClass::LootBox)) {
        CAPTURE(box->ItemId());
        CHECK_FALSE(box->IsStackable()); // a stack would share one draw
        const auto& tables = box->Container()->resultTableContents;
        for (const std::string& table : tables) {
            if (Catalog().GetDropTable(table).HoldsSuperWorkers()) {
                CHECK(box->Get<ContainerData>().SettingsFor(table) != nullptr);
            }
        }
        const auto contents = anywhere.DrawContents(*box);
        CHECK_FALSE(contents.empty());
        for (const std::string& id : contents) {
            const ItemClass kind = Catalog().GetCatalogItem(id).Class();
            CHECK((kind == ItemClass::SuperWorker || kind == ItemClass::IncomeBoost));
        }
        if (box->ItemId().find("mystery") != std::string::npos) {
            CHECK(std::set(tables.begin(), tables.end()).size() == 1);
        }
    }
    for (const CatalogItem* battery : Catalog().ItemsOf(ItemClass::IncomeBoost)) {
        const auto& boost = battery->Get<IncomeBoost>();
        CHECK(battery->IsStackable());
        CHECK(boost.multiplier > 1);
        CHECK((boost.duration > 0 || boost.IsPermanent()));
    }
}
