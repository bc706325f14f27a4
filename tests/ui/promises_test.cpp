#include "boosts/actors/instant_boost_manager.h"
#include "boosts/gifts/gift_manager.h"
#include "boosts/income_boost_manager.h"
#include "boosts/production_rate.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "devtools/options.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/scene/now.h"
#include "engine/ui/button.h"
#include "engine/ui/inspect.h"
#include "engine/ui/picture.h"
#include "production/mission/hangar.h"
#include "production/research/research_set.h"
#include "screens/loot_box/loot_box_manager.h"
#include "screens/offers/offer_popup.h"
#include "screens/roulette/boost_roulette_ui.h"
#include "services/ads/ad_manager.h"
#include "ui/command_table/shop.h"
#include "ui/hud/persistent_ui.h"
#include "ui/popups/item_confirmation_ui.h"
#include "ui/screen_player.h"

#include <doctest/doctest.h>

#include <cctype>
#include <cmath>
#include <map>
#include <set>

// What the screens say in words, against what the player has afterwards.

namespace {

struct Reader : ScreenPlayer {
    Reader()
    {
        player = &economy::Player::Current();
        devtools::AddOptionCommand(engine::Application::Current().Commands());
        Earn();
    }
    void Run(double seconds) { game.Command(fmt::format("advance {}", seconds)); }
    void Earn() const { player->hardCurrencyWallet.Earn(90000, economy::CurrencyEarnSource::Hack); }
    /// Also beneath what the player was given just now, which wants to be seen first.
    void Click(const std::string& path)
    {
        INFO(path);
        REQUIRE(Sees(path));
        engine::ui::FindAll(path).front()->Get<engine::ui::Button>()->Click();
        Run(0.4); // he sees what comes up
    }
    /// "At least 3 different leaders" is 3.
    static std::vector<int> Numbers(const std::string& text)
    {
        std::vector<int> numbers;
        for (std::size_t at = 0; at < text.size(); ++at) {
            if (std::isdigit(static_cast<unsigned char>(text[at]))) {
                std::size_t length = 0;
                numbers.push_back(std::stoi(text.substr(at), &length));
                at += length;
            }
        }
        return numbers;
    }

    /// "+1.2M/s" is 1 200 000.
    static double Worth(const std::string& text)
    {
        const std::string units = " KMBT";
        const std::size_t unit = text.find_first_of("KMBT");
        return std::stod(text) *
               std::pow(1000, unit == std::string::npos ? 0 : static_cast<double>(units.find(text[unit])));
    }

    /// He crosses the sky, and sometimes flies behind what hangs there.
    void MeetCrane()
    {
        const auto taps = [] {
            return engine::Application::Current()
                .Commands()
                .Answer("tap PrizeCrane")
                .starts_with(R"({"ok":true)");
        };
        core::Get<boosts::GiftManager>().BringNow();
        for (int i = 0; !taps(); ++i) {
            REQUIRE(i < 40);
            Run(0.3);
        }
        Run(2.5);
    }

    using Things = std::map<std::string, int>;
    Things Owned(economy::ItemClass kind) const
    {
        Things things;
        for (const auto& item : player->inventory.ItemsOf(kind)) {
            things[item->itemId] = static_cast<int>(item->remainingUses);
        }
        return things;
    }
    /// What came with a purchase, by its kind.
    Things Buy(economy::ItemClass kind)
    {
        const Things before = Owned(kind);
        Click("ShopConfirmation/Confirm");
        ui::LootBoxManager::CloseLootBoxScene();
        Run(0.1);
        Things more = Owned(kind);
        for (const auto& [id, count] : before) {
            more[id] -= count;
        }
        std::erase_if(more, [](const auto& each) { return each.second == 0; });
        return more;
    }
    static int Sum(const Things& things)
    {
        int sum = 0;
        for (const auto& [id, count] : things) {
            sum += count;
        }
        return sum;
    }

    economy::Player* player = nullptr;
};

} // namespace

TEST_CASE_FIXTURE(Reader, "A chest holds what its card says, for newcomers and for travellers")
{
    using economy::ItemClass;
    for (const bool isTraveller : {false, true}) {
        if (isTraveller) {
            game.Command("option UnlockAllHangars");
            Run(1);
        }
        ui::Shop::Open();
        Run(0.5);
        for (const char* chest : {"Chests/Cards/Cost[1]", "Chests/Cards/Cost[2]", "Chests/Cards/Cost[3]",
                                  "Chests/Special/Cost[1]", "Chests/Special/Cost[2]"}) {
            for (int time = 0; time < 8; ++time) {
                CAPTURE(chest);
                Click(chest);
                const std::string holds = Read("ShopConfirmation/Note");
                const std::vector<int> leaders = Numbers(Read("ShopConfirmation/About"));
                CAPTURE(holds);
                const Things batteries = Owned(ItemClass::IncomeBoost);
                const Things cards = Buy(ItemClass::SuperWorker);
                CHECK(Sum(cards) == Numbers(holds).front());
                CHECK(std::ssize(cards) >= (leaders.empty() ? 1 : leaders.front()));
                const int promised = holds.ends_with("a battery") ? 1
                                     : Numbers(holds).size() > 1  ? Numbers(holds).back()
                                                                  : 0;
                CHECK(Sum(Owned(ItemClass::IncomeBoost)) - Sum(batteries) == promised);
                Earn();
            }
        }
        for (int time = 0; time < 8; ++time) {
            const std::vector<int> strengths = Numbers(Read("Batteries/Special/Note")); // "2x to 10x"
            Click("Batteries/Special/Cost");
            const Things battery = Buy(ItemClass::IncomeBoost);
            REQUIRE(Sum(battery) == 1);
            const auto& item = economy::CatalogDatabase::Instance().GetCatalogItem(battery.begin()->first);
            CHECK(item.Get<economy::IncomeBoost>().multiplier >= strengths.front());
            CHECK(item.Get<economy::IncomeBoost>().multiplier <= strengths.back());

            if (isTraveller) {
                const int promised = Numbers(Read("Leaders/Special/Note")).front();
                Click("Leaders/Special/Cost");
                const Things cards = Buy(ItemClass::SuperWorker);
                CHECK(cards.size() == 1);
                CHECK(Sum(cards) == promised);
            }
        }
    }
}

TEST_CASE_FIXTURE(Reader,
                  "A season's cards are as many as its page says, also after the player has bought places")
{
    game.Command("option SkipMissions 9");
    Run(3);
    game.Command("option EnterSeason");
    Run(3);
    game.Command("option UnlockSeasonPass");
    game.Command("option BuildSeasonSteps 3");
    game.Command("option ShowSeason");
    Run(1);
    const char* nextPrize = "Step[24]/Paid/Prize/Amount"; // the first rocket is the lowest;
    const std::string before = Read(nextPrize);
    game.Command("back");
    game.Command("option UnlockAllHangars");
    game.Command("option ShowSeason");
    Run(1);
    const std::string promised = Read(nextPrize);
    CHECK(promised != before);
    const int had = Sum(Owned(economy::ItemClass::SuperWorker));
    game.Command("option BuildSeasonSteps 1");
    CHECK(Sum(Owned(economy::ItemClass::SuperWorker)) - had == Numbers(promised).front());
}

TEST_CASE_FIXTURE(Reader, "A bundle brings each thing on its card, and the first purchase one more")
{
    using economy::ItemClass;
    ui::Shop::Open();
    Run(0.5);
    const int cash = player->hardCurrencyWallet.Current();
    const int cards = Sum(Owned(ItemClass::SuperWorker));
    const int promisedCash = Numbers(Read("Bundles/What[1]")).front();
    const int promisedCards = Numbers(Read("Bundles/What[2]")).front();
    std::multiset<int> strengths{Numbers(Read("Bundles/What[3]")).front(), // "4x for 1h"
                                 Numbers(Read("FirstPurchase/Words")).front()};
    Click("Bundles/Buy");
    Click("PurchaseSheet/Buy");
    CHECK(player->hardCurrencyWallet.Current() == cash + promisedCash);
    CHECK(Sum(Owned(ItemClass::SuperWorker)) == cards + promisedCards);
    std::multiset<int> batteries;
    for (const auto& [id, count] : Owned(ItemClass::IncomeBoost)) {
        const auto& item = economy::CatalogDatabase::Instance().GetCatalogItem(id);
        batteries.insert(static_cast<int>(item.Get<economy::IncomeBoost>().multiplier));
    }
    CHECK(batteries == strengths);
    Click("Cash/Cards/Money");
    Click("PurchaseSheet/Buy");
    CHECK(Sum(Owned(ItemClass::IncomeBoost)) == std::ssize(strengths)); // the second one doesn't
}

TEST_CASE_FIXTURE(Reader, "Whoever sells a battery says what it makes of the boosts that run")
{
    auto& boosts = core::Get<boosts::IncomeBoostManager>();
    boosts.ActivateGlobalBoost({.id = "battery", .duration = 36000, .multiplier = 2});
    ui::Shop::Open();
    Run(0.5);
    Click("Batteries/Special/Cost[2]");
    const std::vector<int> said = Numbers(Read("ShopConfirmation/Gain")); // "Now 2x, then 7x"
    const std::string battery = Buy(economy::ItemClass::IncomeBoost).begin()->first;

    auto& deal = core::GameSession::Current()->Model().offersModel.monitoredOfferManagerModel.lastShopOffer;
    deal.reward.item = {.itemId = battery, .amount = 1};
    deal.price.value = 1;
    deal.lastOfferDate = engine::UtcNow();
    ui::PersistentUI::Current()->Find<ui::ItemOfferUI>()->ShowDeal();
    CHECK(Numbers(Read("ItemOffer/Gain")) == said);

    ui::PersistentUI::Current()->Find<ui::ItemConfirmationUI>()->ShowConfirmation(battery, [&] {
        for (const auto& item : player->inventory.ItemsOf(economy::ItemClass::IncomeBoost)) {
            if (item->itemId == battery) {
                REQUIRE(player->inventory.ApplyIncomeBoost(item));
                break;
            }
        }
    });
    engine::ui::FindActive("item_confirmation/Confirm").Get<engine::ui::Button>()->Click();
    CHECK(Numbers(Read("item_confirmation/Gain")) == said); // while it leaves, too
    CHECK(said == std::vector{2, static_cast<int>(boosts.TotalMultiplier())});
    boosts.ClearAllBoosts();
    CHECK_FALSE(Sees("ItemOffer/Gain"));
}

TEST_CASE_FIXTURE(
    Reader, "An hour of production is an hour of what the header shows, with an everlasting battery, too")
{
    game.Command("option SkipMissions 3");
    game.Command("option OpenAllFloors");
    core::Get<boosts::IncomeBoostManager>().ActivateGlobalBoost(
        {.id = std::string(economy::ItemIds::PermanentBoost),
         .duration = economy::IncomeBoost::PermanentDuration,
         .multiplier = 2});
    Run(5);
    const double income = boosts::GetIncomePerSecond(core::HangarSession::Current()->Info()).ToDouble();
    ui::Shop::Open();
    Run(0.5);
    REQUIRE(Read("Exchange/Cards/Amount") == "1h");
    Click("Exchange/Cards/Cost");
    const foundation::Number before = player->softCurrencyWallet.Current();
    Click("ShopConfirmation/Confirm");
    const double paid = (player->softCurrencyWallet.Current() - before).ToDouble();
    CHECK(paid == doctest::Approx(income * 3600).epsilon(0.01));
}

TEST_CASE_FIXTURE(Reader, "A gift brings what it shows, and Space Cash isn't sold for Space Cash")
{
    game.Command("option SkipMissions 3");
    game.Command("option OpenAllFloors");
    game.Command("option LevelUpEverything 60");
    Run(5);
    core::GameSession::Current()->Model().randomRewards.totalRewardedCount = 1; // the first one is free
    int ofCash = 0;
    int doubled = 0;
    double brought = 0;
    player->softCurrencyWallet.OnEarn.Always(
        [&](const foundation::Number& coins, economy::CurrencyEarnSource source, const auto&) {
            brought += source == economy::CurrencyEarnSource::RandomEventReward ? coins.ToDouble() : 0;
        });
    for (int time = 0; time < 150; ++time) {
        if (time % 2 == 0) {
            core::Get<boosts::InstantBoostManager>().ApplyBoost(); // the dog adds to what the crane brings
        }
        MeetCrane();
        const int cash = player->hardCurrencyWallet.Current();
        brought = 0;
        const std::string shown = Read("gift/Amount");
        const std::string more = Sees("gift/BonusAmount") ? Read("gift/BonusAmount") : "0";
        doubled += Sees("gift/BonusAmount") ? 1 : 0;
        if (Sees("gift/Cash")) {
            ++ofCash;
            CHECK_FALSE(Sees("gift/Buy"));
            game.Command("tap gift/Get");
            Run(9); // a film
            CHECK(player->hardCurrencyWallet.Current() == cash + Numbers(shown).front());
        } else {
            Click("gift/Buy");
            Click("CurrencyConfirmationUI/Confirm");
            CHECK(player->hardCurrencyWallet.Current() == cash - 30);
            CHECK(Worth(shown) + Worth(more) == doctest::Approx(brought).epsilon(0.05));
        }
        Run(1.5);
        game.Command("tap CloseButton");
        Run(3);
    }
    CHECK(ofCash > 0);
    CHECK(doubled > 0);
}

TEST_CASE_FIXTURE(Reader, "A crew's next milestone brings the workers or the cash that its panel shows")
{
    game.Command("option Coins 1e30");
    game.Command("option OpenAllFloors");
    Run(1);
    game.Command("tap Unlocked");
    Run(1);
    struct Moment {
        int level, crew, cash;
        int milestone, bonus;
        bool bringsWorkers;
        double production, gain;
    };
    std::vector<Moment> moments;
    for (int level = 1; level < 100; ++level) { // later milestones only make the crew better
        const auto number = [](const char* text) { return Numbers(Read(text)).front(); };
        const auto& icon = *engine::ui::FindAll("UpgradePanel/BonusIcon").front()->Get<engine::ui::Picture>();
        moments.push_back({number("UpgradePanel/Sign/Level"), number("UpgradePanel/Crew"),
                           player->hardCurrencyWallet.Current(), number("UpgradePanel/NextLevel"),
                           number("UpgradePanel/Bonus"), icon.Shown() == "hire",
                           Worth(Read("UpgradePanel/Production/Value")),
                           Worth(Read("UpgradePanel/Production/Increase"))});
        game.Command("tap UpgradePanel/Buy");
    }
    for (std::size_t i = 1; i < moments.size(); ++i) {
        const Moment& before = moments[i - 1];
        CHECK(before.production + before.gain == doctest::Approx(moments[i].production).epsilon(0.01));
    }
    for (const Moment& now : moments) {
        const auto then = std::ranges::find(moments, now.milestone, &Moment::level);
        if (then != moments.end()) {
            CAPTURE(now.level);
            CHECK(now.bonus == (now.bringsWorkers ? then->crew - now.crew : then->cash - now.cash));
        }
    }
}

TEST_CASE_FIXTURE(Reader, "A crew's panel promises more production only where the hangar earns more")
{
    game.Command("option SkipMissions 2");
    Run(3);
    game.Command("option Coins 1e9");
    game.Command("option OpenAllFloors");
    Run(1);
    game.Command("tap Unlocked");
    Run(1);
    int held = 0, helped = 0;
    for (int i = 0; i < 40; ++i) {
        game.Command(i < 20 ? "tap Amounts/One" : "tap Amounts/Ten");
        const bool isPromised = Read("UpgradePanel/Production/Title") == "Production";
        const std::string before = Read("Income");
        const double gain = Worth(Read("UpgradePanel/Production/Increase"));
        CAPTURE(Read("UpgradePanel/Name"));
        CAPTURE(Read("UpgradePanel/Production"));
        game.Command("tap UpgradePanel/Buy");
        Run(0.5);
        CHECK((Read("Income") != before) == isPromised);
        if (isPromised) {
            CHECK(Worth(Read("Income")) == doctest::Approx(Worth(before) + gain).epsilon(0.01));
        }
        ++(isPromised ? helped : held);
        game.Command("tap UpgradePanel/Next");
        Run(0.5);
    }
    CHECK(held > 0);
    CHECK(helped > 0);
}

TEST_CASE_FIXTURE(Reader, "Each press in the lab buys a level, a resting finger no dear one at once")
{
    game.Command("tap Footer/Research/Tab");
    Run(1);
    const char* buy = "tap ResearchCenter/Local/Logistics/Buy";
    const auto research = [] { return production::Hangar::Current().researches->Researches().at(1); };
    const auto haveCoins = [&](double prices) {
        player->softCurrencyWallet.Spend(player->softCurrencyWallet.Current());
        player->softCurrencyWallet.EarnSilent(research().Price().value * prices,
                                              economy::CurrencyEarnSource::Hack);
    };
    haveCoins(50);
    game.Command(buy);
    game.Command(buy);
    CHECK(research().Level() == 2);
    game.Command("hold ResearchCenter/Local/Logistics/Buy 0.9");
    CHECK(research().Level() == 3);
    haveCoins(1e6);
    game.Command("hold ResearchCenter/Local/Logistics/Buy 0.9");
    CHECK(research().Level() > 4);
}

TEST_CASE_FIXTURE(Reader, "The wheel names its chances and free spins, and asks before it takes Space Cash")
{
    player->inventory.Add(economy::ItemIds::NoAds);
    core::Get<services::AdManager>().SetDummyProvider();
    game.Command("option SkipMissions 2");
    Run(2);
    ui::PersistentUI::Current()->Find<ui::BoostRouletteUI>()->Open();
    Run(1);
    game.Command("tap roulette/Chances");
    Run(0.5);
    double all = 0;
    for (const engine::Object* share : engine::ui::FindAll("WheelChances/Share")) {
        all += std::stod(engine::ui::TextOn(*share));
    }
    CHECK(all == doctest::Approx(100).epsilon(0.005));
    game.Command("back");
    Run(0.5);
    for (int spin = 0; spin < 2; ++spin) {
        CHECK(Read("roulette/Spin") == "Free spin");
        game.Command("tap roulette/Spin");
        Run(3);
        game.Command("tap roulette/Stop");
        Run(14);
        game.Command("tap roulette/Leave"); // no spin is left behind by mistake, whatever it costs
        Run(1);
        game.Command("tap ConfirmationPopup/Confirm");
        Run(1);
    }
    const int before = player->hardCurrencyWallet.Current();
    game.Command("tap roulette/BuySpin");
    Run(0.5);
    CHECK(player->hardCurrencyWallet.Current() == before);
    game.Command("tap CurrencyConfirmationUI/Confirm");
    CHECK(player->hardCurrencyWallet.Current() == before - 20);
}
