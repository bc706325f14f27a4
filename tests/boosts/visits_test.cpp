#include "boosts/actors/instant_boost_manager.h"
#include "boosts/gifts/gift_manager.h"
#include "boosts/income_boost_manager.h"
#include "core/save/save_folder.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/ui/rect.h"
#include "expected_errors.h"
#include "game/running_game.h"
#include "production/hangar/hangar_manager.h"
#include "screens/instant_boost/instant_boost_popup_ui.h"
#include "services/ads/ad_manager.h"
#include "services/remote_config/remote_config_object.h"
#include "ui/ads/ad_offer_ui.h"

#include <doctest/doctest.h>

#include <fstream>

namespace {

boosts::InstantBoostManager& Visits()
{
    return core::Get<boosts::InstantBoostManager>();
}

struct Offer final : ui::AdOfferUI {
    void Begin()
    {
        BeginOffer();
        Open();
    }
    bool Give(Payment) override { return ++given > 0; }
    void PlayAd(std::function<void()> rewarded) override { ads.push_back(std::move(rewarded)); }
    void ShowTimeLeft(int seconds) override { left = seconds; }
    using AdOfferUI::CloseAfter;
    using AdOfferUI::TakeForAd;
    using AdOfferUI::TakeForPrice;

    int given = 0;
    int left = 0;
    std::vector<std::function<void()>> ads;
};

} // namespace

TEST_CASE("The space dog comes by, waits while he is dealt with, and comes back later")
{
    const SaveFolder folder;
    // What he would keep to if nobody had sent other values
    std::filesystem::create_directories(folder.path);
    std::ofstream(folder.path / "remote_values.json")
        << R"({"instantBoostStartDelay": 26, "instantBoostCooldown": 38, "instantBoostAdWatchedCooldown": 100})";
    RunningGame game(folder.path);
    game.Load();
    int refusals = 0;
    Visits().OnRefuse.Always([&] { ++refusals; });
    const auto waitForDog = [&](int atLeast, int atMost) {
        int waited = 0;
        for (; !Visits().Visitor() && waited < 500; ++waited) {
            game.Command("advance 1");
        }
        CHECK(waited >= atLeast);
        CHECK(waited <= atMost);
        game.Command("advance 4");
    };
    waitForDog(25, 32);
    game.Command("advance 18"); // nobody taps him
    CHECK_FALSE(Visits().Visitor());

    waitForDog(36, 46);
    game.Command("tap SpaceDog");
    game.Command("advance 60"); // the player thinks about it
    CHECK(Visits().Visitor());
    game.Command("tap instant_boost/Close");
    game.Command("advance 0.1");
    CHECK_FALSE(Visits().Visitor());
    CHECK(refusals == 1);

    waitForDog(36, 46);
    game.Command("tap SpaceDog");
    game.Command("advance 0.5");
    game.Command("tap Get");
    CHECK(economy::Player::Current().adCurrencyWallet.Current() > 0);
    CHECK(core::Get<boosts::IncomeBoostManager>().TotalMultiplier() == 25);
    CHECK(refusals == 1);
    game.Command("advance 2");
    CHECK(Visits().Visitor()); // he wants to be seen when he runs off
    game.Command("tap ItemEarned/CloseButton");
    game.Command("advance 2");
    CHECK_FALSE(Visits().Visitor());
    CHECK(refusals == 1); // what was taken wasn't refused

    // His hangar goes while the player still looks at the offer.
    waitForDog(150, 165);
    game.Command("tap SpaceDog");
    game.Command("advance 0.5");
    // Who needn't watch ads has to wait longer.
    economy::Player::Current().inventory.Add(economy::ItemIds::NoAds);
    core::Get<production::HangarManager>().EndMission();
    game.Command("advance 1");
    CHECK_FALSE(Visits().Visitor());
    auto& popup = *core::Get<ui::PersistentUI>().Find<ui::InstantBoostPopupUI>();
    CHECK(popup.IsOpen());
    popup.Close();
    waitForDog(55, 65);
}

TEST_CASE("Somebody comes by every minute and a half or two")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    int arrivals = 0;
    const auto count = [&](boosts::Actor&) { ++arrivals; };
    Visits().OnArrive.Always(count);
    core::Get<boosts::GiftManager>().OnArrive.Always(count);
    game.Command("advance 3600");
    CHECK(arrivals >= 30);
    CHECK(arrivals <= 40);
}

TEST_CASE("Nobody comes by where the player can't see him, or while Orrin speaks")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    int dogs = 0;
    int gifts = 0;
    Visits().OnArrive.Always([&](boosts::Actor&) { ++dogs; });
    core::Get<boosts::GiftManager>().OnArrive.Always([&](boosts::Actor&) { ++gifts; });
    struct {
        std::string begin;
        std::string end;
        bool isSaucerSeen = false;
    } const distractions[] = {{"tap Footer/Shop/Tab", "back"},
                              {"tap Settings", "back"},
                              {"tap Footer/Map/Tab", "back", true},
                              {"option ShowBigOrrin Main/tutorial_one_more_launch_01", "tap 500 900"}};
    for (const auto& [begin, end, isSaucerSeen] : distractions) {
        CAPTURE(begin);
        game.Command(begin);
        dogs = gifts = 0;
        game.Command("advance 300");
        CHECK(dogs == 0);
        CHECK((gifts > 0) == isSaucerSeen);
        game.Command(end);
        game.Command("advance 2"); // nobody bursts in
        CHECK(dogs == 0);
        game.Command("advance 8");
        CHECK(dogs == 1);
    }
}

TEST_CASE("Nobody who comes by uses the time of an ad")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    game.Command("advance 80");
    constexpr int ads = 3;
    for (int i = 0; i < ads; ++i) {
        core::Get<services::AdManager>().ShowRewardedAd(services::AdType::Rewarded, "Other", [] {});
        while (core::Get<services::AdManager>().IsShowing()) {
            game.Command("advance 0.5");
            REQUIRE_FALSE(Visits().Visitor());
        }
    }
    CHECK_FALSE(Visits().Visitor());
    game.Command("advance 15");
    CHECK(Visits().Visitor());
}

TEST_CASE("Visitors keep a pause, however small the remote values are")
{
    const ExpectedErrors errors{"instantBoostCustomPrice stays as it is"};
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    game.Command("advance 30"); // the first pause was the usual one
    services::RemoteConfigObjectBase::RefreshAll([](std::string_view key) {
        return key.starts_with("instantBoost") ? std::optional<std::string>("0") : std::nullopt;
    });
    int arrivals = 0;
    Visits().OnArrive.Always([&](boosts::Actor&) { ++arrivals; });
    game.Command("advance 60");
    CHECK(arrivals > 0);
    CHECK(arrivals <= 12);
}

TEST_CASE("An offer is taken once for each opening, whatever the ads do")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    engine::Object& place = core::Get<ui::PersistentUI>().Popups();
    auto& offer = engine::ui::Rect::Create("Offer", &place, false).Owner().Add<Offer>();

    offer.Begin();
    offer.TakeForAd();
    offer.TakeForAd(); // the ad is on its way already
    REQUIRE(offer.ads.size() == 1);
    game.Command("advance 2"); // it wasn't watched
    offer.TakeForAd();
    REQUIRE(offer.ads.size() == 2);
    offer.ads[1]();
    offer.ads[0](); // and yet it was
    CHECK(offer.given == 1);
    CHECK_FALSE(offer.IsOpen());

    game.Command("advance 1");
    offer.Begin();
    offer.ads[0]();
    CHECK(offer.given == 1);

    // No time runs out while a price is asked for.
    core::Get<economy::Player>().hardCurrencyWallet.Earn(30, economy::CurrencyEarnSource::Other);
    offer.CloseAfter(3);
    game.Command("advance 1.1");
    offer.TakeForPrice({.title = "Title",
                        .body = "Body",
                        .cost = {30, core::CurrencyType::Hard},
                        .source = economy::HardCurrencySpentSource::InstantBoost});
    game.Command("advance 20");
    CHECK(offer.IsOpen());
    CHECK(offer.left == 2);
    game.Command("tap CurrencyConfirmationUI/Cancel");
    game.Command("advance 4");
    CHECK_FALSE(offer.IsOpen());
    CHECK(offer.given == 1);
}
