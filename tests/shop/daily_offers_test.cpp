/*
 * Holds the daily shop to its promises under a simulated clock: when offers change, what they
 * contain, what they may cost and how a purchase is settled. Most cases build a battery or leader
 * shop on the session's offer models, move the clock to noon of some day, call Refresh and read
 * the special offer and the three others. The shared fixture brings full wallets, two hangars and
 * a record of the cash at the last save. Remote values outlive a test, so a case that sets one
 * puts it back at its end.
 */
#include "core/save/save_folder.h"
#include "economy/game_fixture.h"
#include "engine/scene/world.h"
#include "expected_errors.h"
#include "production/leaders/leader_manager.h"
#include "services/play_statistics.h"
#include "services/remote_value.h"
#include "shop/battery_shop.h"
#include "shop/chances.h"
#include "shop/chest_shop.h"
#include "shop/iap_manager.h"
#include "shop/leader_shop.h"
#include "shop/local_store.h"
#include "shop/rotation.h"
#include "shop/value.h"

#include <doctest/doctest.h>

#include <set>

using core::CurrencyType;
using engine::DateTime;

namespace {

// A moment of March 2026 on the player's own clock. The kind matters: offers change at local
// midnight, so the expected ends must be local as well.
DateTime Local(int day, int hour, int minute = 0)
{
    return DateTime(2026, 3, day, hour, minute, 0, engine::DateTimeKind::Local);
}

// The simulated clock is fed universal time, hence the conversion. Without it the cases would
// shift by the machine's offset from UTC.
void SetClock(engine::World& world, const DateTime& local)
{
    world.Time().Simulate(local.ToUniversalTime());
}

// A rich player at noon on the 10th. The store is declared before the IAPManager that is built on
// it, and the function which that manager gets for saving does nothing at all.
struct Shopping : GameFixture {
    Shopping()
    {
        SetClock(world, Local(10, 12));
        Put(&statistics);
        Put(&iap);
        sessionModel.availableHangars = {core::HangarId::FirstHangar, core::HangarId("P1H0")};
        // The purchase case counts down from this 10000, so the two numbers must change together.
        owner.hardCurrencyWallet.Earn(10000, economy::CurrencyEarnSource::Hack);
        owner.adCurrencyWallet.Earn(1000, economy::CurrencyEarnSource::Hack);
    }
    // Keeps what the wallet held at the moment of saving. A save made before the price was taken
    // would show up as the old sum.
    void Save(bool) override { savedCash = owner.hardCurrencyWallet.Current(); }

    SaveFolder folder;
    engine::World world;
    shop::LocalStore store{"unused"};
    shop::IAPManager iap{store, playerModel.iapModel, [](const auto&) {}};
    int savedCash = 0;
};

} // namespace

TEST_CASE("Offers change at midnight, or in steps before it, and whatever happens to the clock")
{
    engine::World world;
    struct Case {
        const char* what;
        DateTime now, lastEnd;
        double duration;
        bool isOver;
        DateTime next;
    };
    // Each row gives the present, the last end and the step in seconds. "In steps" counts hours on
    // from 9:00, so at 14:20 the next end is 15:00. An end that is exactly now is over. For an
    // offer still on, the next end is the one after: at 14:00 with an end at 15:00 it is 16:00.
    // After the clock went back, an end more than six days ahead counts as over, and a step of 0
    // falls back to midnight.
    const Case cases[] = {
        {"for the first time", Local(10, 14), Local(10, 0), 86400, true, Local(11, 0)},
        {"after days", Local(10, 14), Local(6, 0), 86400, true, Local(11, 0)},
        {"in steps", Local(10, 14, 20), Local(10, 9), 3600, true, Local(10, 15)},
        {"just now", Local(10, 15), Local(10, 15), 3600, true, Local(10, 16)},
        {"still on", Local(10, 14), Local(10, 15), 3600, false, Local(10, 16)},
        {"clock set back", Local(3, 14), Local(10, 0), 86400, true, Local(4, 0)},
        {"a nonsense duration", Local(10, 14), Local(10, 0), 0, true, Local(11, 0)},
    };
    for (const Case& one : cases) {
        INFO(one.what);
        SetClock(world, one.now);
        CHECK(shop::Rotation::IsOver(one.lastEnd) == one.isOver);
        CHECK(shop::Rotation::NextEnd(one.lastEnd, one.duration) == one.next);
    }
}

TEST_CASE_FIXTURE(Shopping, "Every day has other batteries and leaders, none of them for nothing")
{
    shop::BatteryShop batteries(sessionModel.offersModel.incomeBoostOfferModel);
    shop::LeaderShop leaders(sessionModel.offersModel.superWorkerOfferModel);
    std::vector<std::string> special;
    for (int day = 10; day < 30; ++day) {
        SetClock(world, Local(day, 12));
        batteries.Refresh();
        leaders.Refresh();
        special.push_back(batteries.OfTheDay().id);
        const auto sales = batteries.Others();
        CHECK(sales.size() == 3);
        // Exactly one of the three others is sold for the ad currency, not merely at least one.
        CHECK(std::ranges::count_if(
                  sales, [](const shop::Sale& sale) { return sale.price.type == CurrencyType::Ad; }) == 1);
        // A set drops duplicates, so a size of 3 below means three different leaders.
        std::set<std::string> shown;
        for (const auto& pack : leaders.Others()) {
            shown.insert(pack.sale.id);
            CHECK(pack.sale.price.IntValue() > 0);
            CHECK(pack.sale.id != "super_worker_00");
        }
        CHECK(shown.size() == 3);
        for (const shop::Sale& sale : sales) {
            CHECK(sale.price.IntValue() > 0);
        }
        batteries.Refresh(); // the same for the whole day
        CHECK(batteries.OfTheDay().id == special.back());
    }
    // Slides a window of three days over the specials: with i = 2 it holds days 0, 1 and 2, as the
    // end of the range is exclusive. A special may come back on the fourth day at the earliest.
    for (std::size_t i = 2; i < special.size(); ++i) {
        CHECK(std::set(special.begin() + static_cast<long>(i) - 2, special.begin() + static_cast<long>(i) + 1)
                  .size() == 3);
    }
}

TEST_CASE_FIXTURE(Shopping, "A newcomer finds cards in every place, in packs of several sizes")
{
    // With the first hangar alone there are fewer leaders to choose from, and still the three
    // packs must differ in their number of cards.
    sessionModel.availableHangars = {core::HangarId::FirstHangar};
    shop::LeaderShop leaders(sessionModel.offersModel.superWorkerOfferModel);
    leaders.Refresh();
    std::set<int> sizes;
    for (const auto& pack : leaders.Others()) {
        sizes.insert(pack.cards);
    }
    CHECK(sizes.size() == 3);
}

TEST_CASE_FIXTURE(Shopping, "Nobody earns Space Cash with cards that he can't use any more")
{
    // Cards beyond a leader's need are turned into Space Cash at a fixed rate. A pack bought for
    // Space Cash must cost more than that, and an equal price fails too. Prices in other
    // currencies pass.
    const auto costsMore = [](const shop::Sale& sale, int cards) {
        return sale.price.type != CurrencyType::Hard ||
               sale.price.IntValue() > cards * production::SuperWorkerManager::HardCurrencyPerExceedingCard;
    };
    sessionModel.availableHangars.emplace_back("P10H0"); // where chests are at their fullest
    for (const shop::Sale& chest : shop::Chests()) {
        CAPTURE(chest.id);
        CHECK(costsMore(chest, shop::ContentsOf(chest.id).cards));
    }
    shop::LeaderShop leaders(sessionModel.offersModel.superWorkerOfferModel);
    for (int day = 10; day < 30; ++day) {
        SetClock(world, Local(day, 12));
        leaders.Refresh();
        std::vector<shop::LeaderShop::Pack> packs = leaders.Others();
        // The special offer isn't among the others, so it is added to be checked with them.
        packs.push_back(leaders.OfTheDay());
        for (const auto& pack : packs) {
            CAPTURE(pack.cards);
            CHECK(costsMore(pack.sale, pack.cards));
        }
    }
}

TEST_CASE_FIXTURE(Shopping, "Leaders who need no more cards aren't offered any")
{
    production::SuperWorkerManager leaders(owner.inventory);
    Put(&leaders);
    shop::LeaderShop shop(sessionModel.offersModel.superWorkerOfferModel);
    // Looks in both places where a leader can turn up, the three others and the special offer.
    const auto countOffers = [&](const std::string& leader) {
        return std::ranges::count(shop.Others(), leader, [](const auto& pack) { return pack.sale.id; }) +
               (shop.OfTheDay().sale.id == leader);
    };
    shop.Refresh();
    const std::string known = shop.OfTheDay().sale.id;
    // The cards arrive after Refresh, and the next check asks without another one. The shop
    // therefore has to leave out a satisfied leader when it is read, not just when it draws.
    owner.inventory.Add(known, 5000);
    CHECK(countOffers(known) == 0); // from now on
    for (int day = 11; day < 25; ++day) {
        SetClock(world, Local(day, 12));
        shop.Refresh();
        CHECK(countOffers(known) == 0);
        // The place of the leader left out is filled by another one.
        CHECK(shop.Others().size() == 3);
    }
    // With every leader satisfied there is nothing to draw from: the list is empty, and the
    // special offer is a sale without an id instead of an error.
    for (const auto* leader : economy::CatalogDatabase::Instance().ItemsOf(economy::ItemClass::SuperWorker)) {
        owner.inventory.Add(*leader, 5000);
    }
    SetClock(world, Local(26, 12));
    shop.Refresh();
    CHECK(shop.Others().empty());
    CHECK(shop.OfTheDay().sale.id.empty());
}

TEST_CASE_FIXTURE(Shopping, "No offer promises more than it gives")
{
    store.Initialize();
    const double price = 10 * store.Find("com.quorvane.cobaltline.hardcurrency.package1")->price;
    // The factor is rounded down to tenths, so that it never flatters: 1040 against 1000 is 1.04
    // and gives 1, while 1990 gives 1.9 and not 2. It ends at 999, and a price of 0 gives 1.
    CHECK(shop::ValueFactor(store, 1040, price) == 1); // ten packs of 100
    CHECK(shop::ValueFactor(store, 1990, price) == doctest::Approx(1.9));
    CHECK(shop::ValueFactor(store, 2010, price) == doctest::Approx(2));
    CHECK(shop::ValueFactor(store, 1e9f, price) == 999);
    CHECK(shop::ValueFactor(store, 1000, 0) == 1);
    // Coins aren't sold for Space Cash.
    CHECK(shop::ValueOf({{.item = {}, .currency = {CurrencyType::Soft, 7200}, .dropTable = {}}}) == 0);

    // Percentages are rounded down as well: 45 off 190 is 23.7 and gives 23. An old price of 0
    // gives no discount instead of a division by zero.
    CHECK(shop::Discount(145, 190) == 23);
    CHECK(shop::Discount(165, 220) == 25);
    CHECK(shop::Discount(20, 20) == 0);
    CHECK(shop::Discount(20, 0) == 0);
}

TEST_CASE_FIXTURE(Shopping, "A purchase for game money happens as a whole or not at all")
{
    const ExpectedErrors errors{"isn't sold for less than nothing"};
    shop::LeaderShop leaders(sessionModel.offersModel.superWorkerOfferModel);
    leaders.Refresh();
    const auto pack = leaders.OfTheDay();
    CHECK(pack.sale.price.IntValue() % 5 == 0);
    CHECK_FALSE(pack.sold);
    REQUIRE(shop::Purchase(pack.sale));
    const int left = 10000 - pack.sale.price.IntValue();
    CHECK(owner.hardCurrencyWallet.Current() == left);
    // The save must come after the price is taken, or a killed game would have both the money and
    // the leader.
    CHECK(savedCash == left);
    CHECK(owner.inventory.HasItem(pack.sale.id));
    // The pack above is a copy from before the purchase, so the shop is asked again.
    CHECK(leaders.OfTheDay().sold);
    CHECK(statistics.Model().itemsBought == 1);

    shop::Sale dear = pack.sale;
    // One more than the wallet holds, and a price that would add money if it were simply
    // subtracted.
    for (const int price : {left + 1, -5}) {
        dear.price = {price, CurrencyType::Hard};
        CHECK_FALSE(shop::Purchase(dear));
    }
    dear = pack.sale;
    // A grant is called first and returns the function that gives. Throwing in the first step must
    // leave the wallet and the statistics untouched.
    dear.grant = []() -> std::function<void()> { throw std::out_of_range("no such item"); };
    CHECK_THROWS(shop::Purchase(dear));
    CHECK(owner.hardCurrencyWallet.Current() == left);
    CHECK(statistics.Model().itemsBought == 1);

    // A mystery is opened at once, and was worth what its chances say.
    const shop::Sale mystery = shop::BatteryShop(sessionModel.offersModel.incomeBoostOfferModel).Mystery();
    double sum = 0;
    for (const shop::Chance& chance : shop::ChancesOf(mystery.id)) {
        sum += chance.share;
    }
    CHECK(sum == doctest::Approx(1));
    REQUIRE(shop::Purchase(mystery));
    CHECK_FALSE(owner.inventory.HasItem(mystery.id));
    // The battery drawn is what lands in the inventory, never the mystery itself.
    CHECK(owner.inventory.ItemsOf(economy::ItemClass::IncomeBoost).size() == 1);
    // This is a new shop object on the same model, so the change of mystery doesn't hang on the
    // old object.
    CHECK(shop::BatteryShop(sessionModel.offersModel.incomeBoostOfferModel).Mystery().id != mystery.id);
}

TEST_CASE_FIXTURE(Shopping, "Battery offers from outside that can't be sold are left out")
{
    const shop::BatteryShop batteries(sessionModel.offersModel.incomeBoostOfferModel);
    const char* name = "incomeBoostOfferSettings";
    const std::string shipped = batteries.Mystery().id;
    // The first lacks the first mystery battery, the second names one that is gone, and the third
    // names both but adds a discount of 25. No part of such a value is used: the shipped mystery
    // stays.
    for (const char* faulty :
         {R"({"mysteryBattery": "shop_mystery_battery_container"})",
          R"({"firstMysteryBattery": "gone", "mysteryBattery": "shop_mystery_battery_container"})",
          R"({"firstMysteryBattery": "shop_mystery_battery_container", "specialBatteryDiscount": 25,
              "mysteryBattery": "shop_mystery_battery_container"})"}) {
        SetRemotely(name, faulty);
        CHECK(batteries.Mystery().id == shipped);
    }
    // Remote values are refreshed for the whole program, so the next test would otherwise start
    // with the last faulty one.
    SetRemotely(name, "{}");
}
