#include "economy/game_fixture.h"
#include "economy/player/reward.h"
#include "economy/remote_settings.h"
#include "economy/tables/database_assets.h"
#include "expected_errors.h"

#include <doctest/doctest.h>

using namespace economy;
using core::CurrencyType;
using foundation::Number;

namespace {

// Writes down what the player is shown.
struct Shown final : IEarnedFeedback {
    std::vector<std::string> all;

    Shown() { Context().feedback = this; }
    void ShowCurrency(const Currency& currency) override { all.push_back(currency.ToFormattedString()); }
    void ShowPackage(std::string_view id, int cash) override { Add(id, cash); }
    void ShowCatalogItem(std::string_view id, int amount) override { Add(id, amount); }
    void ShowSuperWorker(std::string_view id, int cards) override { Add(id, cards); }
    void ShowLootBox(std::string_view id, const OpenedItems& contents) override { Add(id, Sum(contents)); }
    void ShowSuperWorkerAsLootBox(const OpenedItems& cards) override { Add("cards", Sum(cards)); }
    void ShowMultiplier(std::string_view id, float multiplier) override { Add(id, int(multiplier)); }

private:
    void Add(std::string_view id, int amount)
    {
        all.push_back(std::string(id) + " " + std::to_string(amount));
    }
    static int Sum(const OpenedItems& items)
    {
        int sum = 0;
        for (const OpenedItem& item : items) {
            sum += item.count;
        }
        return sum;
    }
};

} // namespace

TEST_CASE("currency rewards pay into the right wallet")
{
    GameFixture game;
    Shown shown;
    Context().productionPerSecond = [](core::HangarId hangar) {
        return Number(hangar.IsSeasonal() ? 10 : 2);
    };
    const Reward minute(core::CurrencyRewardModel{CurrencyType::Soft, 60});
    minute.Apply(CurrencyEarnSource::Roulette, true, true);
    CHECK(game.owner.softCurrencyWallet.Current() == Number(120));
    CHECK(game.owner.piggyBank.CurrentReward() == 600);

    Context().hangarOnScreen = Context().seasonHangar = [] { return std::optional(core::HangarId(1000, 0)); };
    minute.Apply(CurrencyEarnSource::Roulette, true, true);
    CHECK(game.owner.seasonSoftCurrencyWallet.Current() == Number(600));
    CHECK(minute.Id() == "Soft");

    const Reward credits(core::CurrencyRewardModel{CurrencyType::Hard, 30});
    credits.Apply(CurrencyEarnSource::Roulette, true, true);
    CHECK(game.owner.hardCurrencyWallet.Current() == 30);
    CHECK(game.owner.piggyBank.CurrentReward() == 612);
    CHECK(shown.all == std::vector<std::string>{"120", "600", "30"});
}

TEST_CASE("item rewards arrive and are shown")
{
    const ExpectedErrors errors{"1 x nothing_00 can't be given"};
    GameFixture game;
    Shown shown;
    Inventory& inventory = game.owner.inventory;
    ApplyItemReward("boost_income_local_00", 2);
    ApplyItemReward("boost_income_local_01", 2, false);
    ApplyItemReward("super_worker_01", 4);
    ApplyItemReward("tutorial_chest_00", 2);
    ApplyItemReward("nothing_00", 1);
    ApplyItemReward("boost_income_local_02", 1);
    CHECK(inventory.FindByItemId("boost_income_local_01")->remainingUses == 2);
    CHECK(inventory.FindByItemId("super_worker_01")->remainingUses == 14);
    CHECK_FALSE(inventory.HasItem("tutorial_chest_00"));
    CHECK(shown.all == std::vector<std::string>{"boost_income_local_00 2", "boost_income_local_01 1",
                                                "boost_income_local_01 1", "super_worker_01 4",
                                                "tutorial_chest_00 5", "tutorial_chest_00 5",
                                                "boost_income_local_02 1"});
}

TEST_CASE("a drop-table reward gives what it showed")
{
    GameFixture game;
    Shown shown;
    Reward cards(core::DropTableRewardModel{"super_worker_table", 7});
    cards.Join(Reward(core::DropTableRewardModel{"super_worker_table", 5}));
    CHECK(cards.Type() == Reward::DropTableType::SuperWorker);
    CHECK(cards.Amount() == 12);
    cards.Apply(CurrencyEarnSource::Artifact, false, true);
    CHECK(game.owner.inventory.FindByItemId("super_worker_01")->remainingUses == 12);
    CHECK(shown.all == std::vector<std::string>{"cards 12"});

    // A table of boxes opens them.
    const Reward boxes(core::DropTableRewardModel{"missions_cards_table_01", 1});
    CHECK(boxes.Prizes() == std::vector<std::string>(6, "super_worker_01"));
    const Reward battery(core::DropTableRewardModel{"battery_small_table", 1});
    CHECK(battery.Type() == Reward::DropTableType::IncomeBoost);
    battery.Apply(CurrencyEarnSource::Artifact, false, true);
    CHECK(game.owner.inventory.HasItem(battery.Prizes()[0]));

    const Reward nothing(core::DropTableRewardModel{});
    nothing.Apply(CurrencyEarnSource::Artifact, false, true);
    CHECK(shown.all.size() == 2);
}

TEST_CASE("a generic reward is the first thing that is set")
{
    core::GenericRewardModel model;
    model.dropTable = {"t", 1};
    CHECK(Reward(model).Id() == "t");
    model.currency = {CurrencyType::Hard, 5};
    CHECK(Reward(model).Id() == "Hard");
    model.item = {"i", 2};
    CHECK(Reward(model).Id() == "i");
    CHECK_FALSE(Reward(core::GenericRewardModel()).HasValue());
}

TEST_CASE("one daily reward each day, in a circle")
{
    GameFixture game;
    Rewards& rewards = game.owner.rewards;
    const auto& table = JsonDatabase<DailyRewardDatabase>().dailyRewards;
    REQUIRE(table.size() == 30);

    std::vector<int> days;
    rewards.OnDailyRewardObtained.Always([&](int day) { days.push_back(day); });

    CHECK_FALSE(rewards.ClaimDailyReward().empty());
    CHECK(rewards.ClaimDailyReward().empty());
    CHECK(rewards.DailyRewardTimeLeft() <= engine::TimeSpan::FromDays(1));

    // A clock that was once far ahead locks nothing; a shorter table than the saved one isn't overrun.
    game.playerModel.rewards.nextDailyRewardTime = engine::LocalNow().AddDays(400);
    CHECK(rewards.DailyRewardTimeLeft() <= engine::TimeSpan::FromDays(1));
    CHECK(game.playerModel.rewards.nextDailyRewardTime <= engine::LocalNow().AddDays(1)); // nor tomorrow
    game.playerModel.rewards.nextDailyRewardTime = {};
    game.playerModel.rewards.dailyRewardIndex = 29 + 30;
    CHECK_FALSE(rewards.ClaimDailyReward().empty());
    CHECK(game.playerModel.rewards.dailyRewardIndex == 0);
    game.playerModel.rewards.nextDailyRewardTime = {};
    CHECK_FALSE(rewards.ClaimDailyReward().empty());
    CHECK(days == std::vector{1, 30, 1});
}

TEST_CASE("a daily reward opens its boxes at once")
{
    GameFixture game;
    const auto given = Give({1, 20, " tutorial_chest_00,, boost_income_local_00 ", ""});
    REQUIRE(given.size() == 3);
    CHECK(std::get<Currency>(given[0]).IntValue() == 20);
    CHECK(std::get<OpenedLootBox>(given[1]).contents.size() == 1);
    CHECK(std::get<EarnedItem>(given[2]).itemId == "boost_income_local_00");
    CHECK(game.owner.hardCurrencyWallet.Current() == 20);
    CHECK(game.owner.piggyBank.CurrentReward() == 608);
    CHECK(Give({2, 0, "", ""}).empty());
}

TEST_CASE("every launch has its chest")
{
    struct {
        int rocket;
        bool ignoreTutorial;
        std::string_view chest;
    } const cases[] = {{2, false, "tutorial_chest_00"}, {3, false, "tutorial_chest_01"},
                       {10, false, "launch_chest_01"},  {10, true, "launch_chest_02"},
                       {20, true, "launch_chest_02"},   {15, true, "launch_chest_01"},
                       {7, true, "launch_chest_00"},    {0, true, ""}};
    for (const auto& expected : cases) {
        CHECK(Rewards::GetLaunchReward(expected.rocket, expected.ignoreTutorial) == expected.chest);
    }
}

TEST_CASE("every item of the daily rewards exists")
{
    for (const DailyReward& reward : JsonDatabase<DailyRewardDatabase>().dailyRewards) {
        CHECK(reward.starCredits + reward.ItemIds().size() > 0);
        for (const std::string& id : reward.ItemIds()) {
            CHECK(ToText(CatalogDatabase::Instance().GetCatalogItem(id).Class()) == reward.itemClass);
        }
    }
}
