#include "boosts/income_boost_manager.h"
#include "economy/player/player.h"
#include "engine/net/reachability.h"
#include "engine/ui/button.h"
#include "engine/ui/inspect.h"
#include "screens/loot_box/loot_box_manager.h"
#include "services/play_statistics.h"
#include "shop/iap_manager.h"
#include "ui/command_table/shop.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/hud/persistent_ui.h"
#include "ui/screen_player.h"

#include <doctest/doctest.h>

namespace {

struct Customer : ScreenPlayer {
    Customer()
    {
        player = &economy::Player::Current();
        player->hardCurrencyWallet.Earn(9000, economy::CurrencyEarnSource::Hack);
        player->adCurrencyWallet.Earn(500, economy::CurrencyEarnSource::Hack);
        game.Command("advance 2");
    }
    /// And sees whatever he is given for it.
    void Click(const std::string& path)
    {
        INFO(path);
        const auto found = engine::ui::FindAll(path);
        REQUIRE_FALSE(found.empty());
        found.front()->Get<engine::ui::Button>()->Click();
        game.Command("advance 0.5");
        ui::ItemEarnedFeedback& prizes = ui::FeedbackManager::Current()->ItemEarned();
        while (prizes.IsOpen() || ui::LootBoxManager::IsOpen()) {
            prizes.Close();
            ui::LootBoxManager::CloseLootBoxScene();
            game.Command("advance 0.1");
        }
    }
    int Cash() const { return player->hardCurrencyWallet.Current(); }

    economy::Player* player = nullptr;
};

} // namespace

TEST_CASE_FIXTURE(Customer, "The player finds the shop, looks at a thing, buys it, and goes back")
{
    game.Command("tap Footer/Shop/Tab");
    game.Command("advance 0.5");
    ui::Shop::Open(ui::Shop::Section::IncomeBoosts);
    game.Command("advance 0.5");
    const int before = Cash();
    game.Command("tap Batteries/Special/Cost");
    game.Command("advance 0.5");
    CHECK(Cash() == before);
    game.Command("tap ShopConfirmation/Confirm");
    CHECK(Cash() == before - 30);
    game.Command("advance 1.5");
    game.Command("tap CloseButton");
    game.Command("advance 1");

    ui::Shop::Open(ui::Shop::Section::HardCurrency);
    game.Command("advance 0.5");
    for (const char* answer : {"PurchaseSheet/Cancel", "PurchaseSheet/Buy"}) {
        CHECK(Cash() == before - 30);
        game.Command("tap Cash/Cards/Money");
        game.Command("advance 0.5");
        game.Command(std::string("tap ") + answer);
        game.Command("advance 0.5");
    }
    CHECK(Cash() == before + 70);
    CHECK_FALSE(Sees("FirstPurchase"));
    for (int prize = 0; prize < 2; ++prize) { // the first purchase brings one more
        game.Command("advance 1.5");
        game.Command("tap CloseButton");
    }
    game.Command("advance 1");
    Click("PiggyBank/PiggyBankOffer/Open");
    REQUIRE_FALSE(ui::Shop::Current()->IsOpen());
    game.Command("back");
    game.Command("advance 0.5");
    REQUIRE(ui::Shop::Current()->IsOpen());
    Click("PiggyBank/PiggyBankOffer/Open");
    for (const char* tab : {"Research", "Map"}) {
        Click(std::string("Footer/") + tab + "/Tab");
        CHECK_FALSE(Sees("PiggyBankUI"));
        CHECK_FALSE(Sees("Footer/Shop/Return"));
        ui::Shop::Open(ui::Shop::Section::PiggyBank);
        Click("PiggyBank/PiggyBankOffer/Open");
    }
    Click("Footer/Shop/Return");
    CHECK_FALSE(ui::Shop::Current()->IsOpen());
    CHECK_FALSE(Sees("PiggyBankUI"));
}

TEST_CASE_FIXTURE(Customer, "One thing of every kind can be bought")
{
    ui::Shop::Open();
    const services::PlayStatistics& statistics = core::Get<services::PlayStatistics>();
    int bought = 0;
    for (const char* card : {"Leaders/Special", "Leaders/Cards", "Batteries/Special", "Batteries/Cards",
                             "Chests/Cards", "Chests/Special", "Exchange/Cards"}) {
        Click(std::string(card) + "/Cost");
        Click("ShopConfirmation/Confirm");
        CHECK(statistics.Model().itemsBought == ++bought);
    }
    const engine::Object* leader = engine::ui::FindAll("Leaders/Cards").front();
    CHECK_FALSE(leader->Child("Cost")->IsActive()); // each pack once

    bought = 0;
    for (const char* button : {"Bundles/Buy", "Cash/Cards/Money", "Lasting/Special/Money",
                               "Lasting/Special/Money", "PiggyBank/PiggyBankOffer/Open"}) {
        Click(button);
        if (Sees("PiggyBankUI")) {
            Click("PiggyBankUI/Open");
        }
        Click("PurchaseSheet/Buy");
        CHECK(statistics.Model().iapBought == ++bought);
    }
    CHECK(player->inventory.HasPermanentOfflineBoost());
    CHECK(core::Get<boosts::IncomeBoostManager>().HasPermanentProductionBoost());
    CHECK(player->piggyBank.Level() == 1);

    Click("PiggyBankUI/Back");
    CHECK(ui::Shop::Current()->IsOpen());
    CHECK_FALSE(Sees("PiggyBankUI"));
    CHECK_FALSE(Sees("Bundles"));
    CHECK_FALSE(Sees("Lasting"));
}

TEST_CASE_FIXTURE(Customer, "Who lacks gems for a thing is told how to earn them")
{
    player->adCurrencyWallet.Spend(player->adCurrencyWallet.Current());
    ui::Shop::Open(ui::Shop::Section::SuperWorkers);
    Do({"advance 0.5", "tap Leaders/Cards/Cost"});
    Do({"tap ShopConfirmation/Confirm"});
    CHECK(Read("NoMoneyUI/Body") == "Watch a video and earn some!");
}

TEST_CASE_FIXTURE(Customer, "Without a connection everything for game money is still there")
{
    ui::Shop::Open();
    engine::PretendReachability(false);
    game.Command("advance 2");
    CHECK(Sees("Cash/Offline"));
    CHECK_FALSE(Sees("Cash/Cards/Money"));
    CHECK_FALSE(Sees("Bundles/Buy"));
    CHECK(Sees("Bundles/Loading"));
    const auto pig = [] { return engine::ui::TextOn(engine::ui::FindActive("PiggyBankOffer/Price")); };
    CHECK(pig() == "No internet");
    Click("Batteries/Cards/Cost");
    Click("ShopConfirmation/Confirm");
    CHECK(core::Get<services::PlayStatistics>().Model().itemsBought == 1);

    // From a popup that was open before
    core::Get<shop::IAPManager>().Buy(std::string(shop::ProductIds::NoAds), {});
    game.Command("advance 0.5");
    CHECK_FALSE(Sees("PurchaseSheet"));
    CHECK(Sees("ConfirmationPopup"));
    engine::PretendReachability(true);
    game.Command("advance 2");
    CHECK(Sees("Cash/Cards/Money"));
    CHECK(pig() == "Open for $5.99");
}
