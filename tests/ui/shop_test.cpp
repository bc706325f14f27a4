#include "core/save/save_folder.h"
#include "economy/player/player.h"
#include "engine/ui/inspect.h"
#include "game/running_game.h"
#include "ui/hud/persistent_ui.h"
#include "ui/hud/shop.h"

#include <doctest/doctest.h>

TEST_CASE("The player buys for game money, for real money, and changes his mind")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    economy::Player& player = economy::Player::Current();
    player.hardCurrencyWallet.Earn(1000, economy::CurrencyEarnSource::Hack);
    game.Command("advance 2");
    const auto sees = [](const char* element) { return !engine::ui::FindAll(element).empty(); };
    const auto reveal = [&] {
        game.Command("advance 1.5"), game.Command("tap CloseButton"), game.Command("advance 1");
    };

    game.Command("tap Footer/Shop/Tab");
    game.Command("advance 0.5");
    ui::Shop::Open(ui::Shop::Section::IncomeBoosts);
    game.Command("advance 0.5");
    game.Command("tap Batteries/Special/Cost");
    game.Command("advance 0.5");
    CHECK(player.inventory.ItemsOf(economy::ItemClass::IncomeBoost).empty());
    game.Command("tap ShopConfirmation/Confirm");
    CHECK(player.inventory.ItemsOf(economy::ItemClass::IncomeBoost).size() == 1);
    reveal();

    const int cash = player.hardCurrencyWallet.Current();
    ui::Shop::Open(ui::Shop::Section::HardCurrency);
    game.Command("advance 0.5");
    for (const char* answer : {"PurchaseSheet/Cancel", "PurchaseSheet/Buy"}) {
        CHECK(player.hardCurrencyWallet.Current() == cash);
        game.Command("tap Cash/Cards/Money");
        game.Command("advance 0.5");
        game.Command(std::string("tap ") + answer);
        game.Command("advance 0.5");
    }
    CHECK(player.hardCurrencyWallet.Current() == cash + 100);
    CHECK_FALSE(sees("FirstPurchase"));
    reveal();
    reveal(); // the first purchase brings a battery
    game.Command("tap Footer/Shop/Return");
    CHECK_FALSE(ui::Shop::Current()->IsOpen());
}
