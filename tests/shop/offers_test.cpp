/*
 * Plays a player's visits against a simulated clock and checks which offers are on, which one
 * opens by itself and when. The tests change the models, move the clock and raise the same events
 * as the game, then ask the OffersManager. IsOn tells whether an offer has its badge, while
 * TakeNext hands out the one whose turn it is to open, and with that the turn is used up. The
 * offers' state lives in the session model, so a second manager on the same model stands for a new
 * run.
 */
#include "core/save/game_save_file.h"
#include "core/save/save_folder.h"
#include "economy/game_fixture.h"
#include "economy/items/item_ids.h"
#include "engine/scene/world.h"
#include "expected_errors.h"
#include "foundation/routine/coroutine_runner.h"
#include "services/ads/ad_manager.h"
#include "services/ads/dummy_ad_provider.h"
#include "services/play_statistics.h"
#include "services/remote_value.h"
#include "shop/iap_manager.h"
#include "shop/local_store.h"
#include "shop/offers/offers_manager.h"

#include <doctest/doctest.h>

using Deal = shop::MonitoredOffer::Deal;
using engine::DateTime;

namespace {

// The session around the game, with reloading switched off. The order of the fields matters: the
// world comes first, then the object that carries the runner, and the ad manager last, since it
// takes the runner and OnPause.
struct Device : core::ApplicationSession {
    Device() { Put(&ads); }
    void Reload() override {}
    void ReloadWithNewSave(std::shared_ptr<core::GameSaveFile>) override {}

    engine::World world;
    foundation::CoroutineRunner& runner = engine::Object::Create("Ads").Add<foundation::CoroutineRunner>();
    services::AdManager ads{runner, OnPause, {.makeDefaultProvider = [this] {
                                return std::make_unique<services::DummyAdProvider>(runner);
                            }}};
};

/// A player with some launches behind him, at noon.
struct Veteran : GameFixture {
    // Eight launches and a second hangar are what deals need here: with seven launches, or with
    // the first hangar alone, the tests below get none.
    Veteran()
    {
        GoTo(0);
        Put(&statistics);
        Put(&iap);
        Put(&bundles);
        store.Initialize();
        sessionModel.totalRocketsLaunched = 8;
        sessionModel.availableHangars = {core::HangarId::FirstHangar, core::HangarId::SecondHangar};
    }
    // Counts from noon on the 10th and not from the present moment: GoTo(305) after GoTo(299)
    // moves on by six seconds.
    void GoTo(double seconds)
    {
        device.world.Time().Simulate(DateTime(2026, 3, 10, 12, 0, 0).AddSeconds(seconds));
    }
    /// Whatever is due then opens: nothing else happens.
    Deal EnterHangar()
    {
        OnSpaceCenterInitialized();
        // TakeNext hands out an offer when it is due to open. Visiting again during the same deal
        // gives nullptr and leaves the count as it is.
        popups += offers.TakeNext() != nullptr;
        return offers.deal.Running();
    }
    // The film is counted before its end is announced, so whoever listens to OnAdFinish finds it
    // in the statistics already.
    void Watch()
    {
        statistics.OnAdWatched();
        device.ads.OnAdFinish();
    }
    // Sets both sums directly in the model instead of earning them, so the exact amounts hold
    // whatever was there before.
    void Own(int cash, int gems)
    {
        playerModel.hardCurrency.current = cash;
        playerModel.adCurrency.current = gems;
    }

    // Fields go in reverse order, so the device with its clock and ads outlives the offers, which
    // are declared after all they work with.
    Device device;
    SaveFolder folder;
    shop::LocalStore store{folder.path / "store.json"};
    shop::BundleManager bundles{playerModel.bundles};
    shop::IAPManager iap{store, playerModel.iapModel, [](const auto&) {}};
    shop::OffersManager offers{sessionModel.offersModel};
    int popups = 0;
};

constexpr double Day = 86400;

} // namespace

TEST_CASE_FIXTURE(Veteran, "The piggy bank and the shop are mentioned once a day, when there is a reason")
{
    core::PiggyBankModel& pig = playerModel.piggyBank;
    // The pig has a reason to be mentioned from 750 on; 749 is one short.
    pig.current = 749;
    offers.Start();
    CHECK_FALSE(offers.piggyBank.IsOn());
    CHECK(offers.bundleReminder.IsOn());
    pig.current = 750;
    offers.piggyBank.Enable();
    CHECK(offers.piggyBank.IsOn());

    // A new manager knows only what the model has kept, so these checks also prove that the dates
    // are stored. The sum of the two flags is 0, 1 or 2.
    const auto countAt = [&](double seconds) { // in a new run
        GoTo(seconds);
        shop::OffersManager again(sessionModel.offersModel);
        again.Start();
        return again.piggyBank.IsOn() + again.bundleReminder.IsOn();
    };
    offers.piggyBank.Accept();
    offers.bundleReminder.Accept();
    CHECK_FALSE(offers.piggyBank.IsOn());
    // Both were accepted at second 0. A second before the day is up neither is back, and at
    // exactly one day both are.
    CHECK(countAt(Day - 1) == 0);
    CHECK(countAt(Day) == 2);
    // The clock was a year ahead when he had his look.
    sessionModel.offersModel.piggyBankOfferModel.lastOfferDate = DateTime(2027, 3, 10);
    // Only the reminder is on. A date in the future must not silence the pig for a year: it is off
    // at this first look, and on again a day later.
    CHECK(countAt(Day) == 1);
    CHECK(countAt(2 * Day) == 2);
}

TEST_CASE_FIXTURE(Veteran, "A region's bundles are there for a day, and rest for two")
{
    offers.Start();
    // Moves the clock and has the bundles looked at again, as time alone raises no event here.
    const auto isOnAt = [&](double seconds) {
        GoTo(seconds);
        bundles.OnActiveBundlesUpdated(); // as after every look at the remote values
        return offers.regionalBundles.IsOn();
    };
    // The day on includes its start and excludes its end. The two days of rest include theirs, so
    // the bundles return a second after 3 * Day. That new day counts from their return and ends at
    // 4 * Day + 1.
    CHECK(isOnAt(0));
    CHECK(isOnAt(Day - 1));
    CHECK_FALSE(isOnAt(Day));
    CHECK_FALSE(isOnAt(3 * Day));
    CHECK(isOnAt(3 * Day + 1));
    CHECK_FALSE(isOnAt(4 * Day + 1));

    // Others come with a new place, at once.
    sessionModel.availableHangars.push_back(core::HangarId("P1H0"));
    OnHangarUnlocked(core::HangarId("P1H0"));
    CHECK(offers.regionalBundles.IsOn());
    for (const shop::BundleInstance& bundle : offers.regionalBundles.Bundles()) {
        bundles.Consume(bundle);
    }
    // With nothing left to buy the offer ends early, though its day has only begun.
    CHECK_FALSE(offers.regionalBundles.IsOn());
}

TEST_CASE_FIXTURE(Veteran, "Deals take turns, fit the wallet, and last a few minutes")
{
    Own(100, 100);
    sessionModel.totalRocketsLaunched = 7;
    offers.Start();
    CHECK(EnterHangar() == Deal::None);
    sessionModel.totalRocketsLaunched = 8;
    CHECK(EnterHangar() == Deal::Item);
    CHECK(popups == 1);
    CHECK(offers.deal.Item().sale.price.type == core::CurrencyType::Hard);
    // A deal leaves something in the purse: of 100 it asks for 85 at most.
    CHECK(offers.deal.Item().sale.price.IntValue() <= 85);

    offers.deal.Decline();
    // Declining doesn't end a deal. It lasts 300 seconds, so it is still there at 299 and gone at
    // 305, but the next one comes only at 310.
    GoTo(299);
    CHECK(EnterHangar() == Deal::Item);
    GoTo(305);
    CHECK(EnterHangar() == Deal::None);
    CHECK(popups == 1);
    GoTo(310);
    CHECK(EnterHangar() == Deal::Bundle);
    bundles.Consume(offers.deal.Bundle());
    // A bundle that is bought ends its deal at once, and nothing follows until the next turn.
    CHECK(EnterHangar() == Deal::None);
    GoTo(620);
    CHECK(EnterHangar() == Deal::Item);
    CHECK(offers.deal.Item().sale.price.type == core::CurrencyType::Ad);

    // Copied first, as the deal is over once it is bought.
    const shop::Sale sale = offers.deal.Item().sale;
    const std::string item = offers.deal.Item().item.itemId;
    // One gem short: the purchase fails and the deal stays. With the exact price it succeeds and
    // leaves 0.
    Own(0, sale.price.IntValue() - 1);
    CHECK_FALSE(shop::Purchase(sale));
    CHECK(EnterHangar() == Deal::Item);
    Own(0, sale.price.IntValue());
    CHECK(shop::Purchase(sale));
    CHECK(owner.inventory.HasItem(item));
    CHECK(owner.adCurrencyWallet.Current() == 0);
    CHECK(EnterHangar() == Deal::None);
    // One for each of the three deals, though the hangar was entered far more often.
    CHECK(popups == 3);
}

TEST_CASE_FIXTURE(Veteran, "A deal always costs less than the shop asks")
{
    Own(0, 0);
    offers.Start();
    for (int deal = 1; deal < 200; ++deal) {
        GoTo(310 * deal);
        // Odd deals find only gems and even ones only cash, a little more each time: 19 gems, 20
        // cash, 21 gems and so on up to 217. Small sums are where rounding could eat the discount.
        Own(deal % 2 == 0 ? 18 + deal : 0, deal % 2 == 0 ? 0 : 18 + deal);
        if (EnterHangar() == Deal::Item) {
            CAPTURE(offers.deal.Item().item.itemId);
            CHECK(offers.deal.Item().sale.discount > 0);
        }
    }
}

TEST_CASE_FIXTURE(Veteran, "A deal for real money always has something to buy")
{
    // An empty wallet rules out items for game money, so bundles and the pig are left.
    Own(0, 0);
    playerModel.piggyBank.current = owner.piggyBank.CurrentLimit();
    offers.Start();
    CHECK(EnterHangar() == Deal::PiggyBank);
    offers.piggyBank.Accept();
    offers.deal.Decline(); // its ordinary badge stays
    // The full pig keeps its badge after Accept, whereas one at 750 loses it for a day.
    CHECK(offers.piggyBank.IsOn());

    std::string last;
    for (int deal = 1; deal < 5; ++deal) { // there are two bundles for him
        GoTo(310 * deal);
        const Deal running = EnterHangar();
        CHECK((running == Deal::Bundle || running == Deal::PiggyBank));
        if (running == Deal::Bundle) {
            // The same bundle must not come twice, as it was consumed the time before.
            CHECK(offers.deal.Bundle().instanceId != last);
            last = offers.deal.Bundle().instanceId;
            // Whoever pays much later gets one of them.
            CHECK(bundles.Bought("gone", offers.deal.Bundle().bundle.iapId).type ==
                  shop::BundleOfferType::Monitored);
            bundles.Consume(offers.deal.Bundle());
        }
    }
    // Four turns but two bundles: the other two turns went to the pig.
    CHECK(playerModel.bundles.consumedBundles.size() == 2);

    // Writes a running deal into the model, as an older save could hold it. Its bundle can't be
    // found, so no deal is reported.
    auto& saved = sessionModel.offersModel.monitoredOfferManagerModel.lastIAPOffer;
    saved.iapOfferType = core::MonitoredIAPOfferType::Bundle;
    saved.bundleInstance.instanceId = "Monitored-99-1"; // gone from the list
    CHECK(offers.deal.Running() == Deal::None);
}

TEST_CASE_FIXTURE(Veteran, "Bundles from outside that nobody could be given are left out")
{
    Own(0, 0);
    // The item is pasted in as JSON, so an empty text makes a bundle with an empty list of items.
    const auto deal = [](const std::string& hangar, const std::string& item) {
        return R"({"monitoredBundleOffers": [{"hangarId": ")" + hangar +
               R"(", "bundleChoices": [{"iapId": "com.quorvane.cobaltline.bundle.deal", "items": [)" + item +
               "]}]}]}";
    };
    const char* name = "bundleOffersOverride";
    {
        // Errors are expected just while this value is read. The ones below must load without a
        // complaint.
        const ExpectedErrors refused{name};
        SetRemotely(name, deal("the Moon", ""));
    }
    offers.Start();
    CHECK(EnterHangar() == Deal::Bundle); // one of those that ship

    int time = 0;
    // These are well-formed, but name an item and a drop table that don't exist. Their bundle is
    // passed over, and the turn goes to the pig.
    for (const char* item : {R"({"item": {"itemId": "gone", "amount": 1}})",
                             R"({"dropTable": {"tableId": "gone", "amount": 1}})"}) {
        SetRemotely(name, deal("P0H0", item));
        GoTo(time += 310);
        CHECK(EnterHangar() == Deal::PiggyBank);
    }
    // Back to the shipped bundles, as the value would last into other tests.
    SetRemotely(name, "{}");
}

TEST_CASE_FIXTURE(Veteran, "What opens by itself shares one rhythm, and keeps its turn until it is seen")
{
    Own(100, 100);
    offers.Start();
    // Two films are enough for the offer without ads, so from here on two offers wait for their
    // turn.
    for (int film = 0; film < 2; ++film) {
        Watch();
    }
    // Raises the event without calling TakeNext, unlike EnterHangar. A deal is due now, but its
    // time doesn't start.
    OnSpaceCenterInitialized();
    const auto& saved = sessionModel.offersModel;
    CHECK(offers.deal.Running() == Deal::None); // nobody has looked yet
    CHECK_FALSE(saved.noAdsOfferModel.hasTriggeredPopup);

    GoTo(1000);
    CHECK(offers.TakeNext() == &offers.noAds);
    CHECK(saved.noAdsOfferModel.hasTriggeredPopup);
    // The rhythm counts from the last opening, whichever offer it was: 1000 + 310 = 1310, so 1309
    // is too early.
    GoTo(1309);
    CHECK(offers.TakeNext() == nullptr);
    GoTo(1310);
    CHECK(offers.TakeNext() == &offers.deal);
    CHECK(offers.deal.Time()->end == engine::UtcNow().AddSeconds(300)); // all of it is left
    GoTo(5000);
    CHECK(offers.TakeNext() == nullptr); // a deal comes with a visit to a hangar
}

TEST_CASE_FIXTURE(Veteran,
                  "A game without ads is offered to those who know them, by itself once a visit at most")
{
    sessionModel.availableHangars = {core::HangarId::FirstHangar}; // no deals yet
    offers.Start();
    Watch();
    CHECK_FALSE(offers.noAds.IsOn());
    std::vector<int> shownAt;
    // Starts at 2 because one film was watched above, so the variable is the true count.
    for (int watched = 2; watched <= 30; ++watched) {
        Watch();
        CHECK(offers.noAds.IsOn());
        // 600 seconds for each film is more than the 310 between two popups, so the rhythm never
        // holds one back here.
        GoTo(watched * 600);
        if (offers.TakeNext()) {
            shownAt.push_back(watched);
        }
        // Leaving and coming back begins a new visit, which allows one more popup.
        if (watched == 11 || watched == 20) {
            device.OnPause(true);
            device.OnPause(false);
        }
    }
    CHECK(shownAt == std::vector{2, 12, 24}); // not with the 18th, in the same visit

    sessionModel.totalRocketsLaunched = 4;
    // IsOn is worked out when asked: the number of launches and the purchase below count at once,
    // with no event.
    CHECK_FALSE(offers.noAds.IsOn());
    sessionModel.totalRocketsLaunched = 5;
    CHECK(offers.noAds.IsOn());
    owner.inventory.Add(economy::ItemIds::NoAds);
    CHECK_FALSE(offers.noAds.IsOn());
}

TEST_CASE_FIXTURE(Veteran, "Two refusals are a hint as well, but no reason for a popup")
{
    sessionModel.availableHangars = {core::HangarId::FirstHangar}; // no deals yet
    offers.Start();
    statistics.DismissAd();
    CHECK_FALSE(offers.noAds.IsOn());
    statistics.DismissAd();
    CHECK(offers.noAds.IsOn());
    // The badge and the popup are decided apart: the offer is on, yet TakeNext has nothing to
    // open.
    CHECK(offers.TakeNext() == nullptr);
}
