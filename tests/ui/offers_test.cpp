#include "boosts/incidents/incident_manager.h"
#include "core/save/game_session_model.h"
#include "core/tutorial_progress.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/net/reachability.h"
#include "engine/ui/button.h"
#include "engine/ui/inspect.h"
#include "screens/loot_box/loot_box_manager.h"
#include "services/ads/ad_manager.h"
#include "services/play_statistics.h"
#include "shop/offers/offers_manager.h"
#include "ui/command_table/shop.h"
#include "ui/hud/persistent_ui.h"
#include "ui/popups/popup_manager.h"
#include "ui/screen_player.h"

#include <doctest/doctest.h>

namespace {

/// Back in the hangar after many launches, with ads declined before.
struct Regular : ScreenPlayer {
    Regular()
    {
        economy::Player& player = economy::Player::Current();
        player.hardCurrencyWallet.Earn(300, economy::CurrencyEarnSource::Hack);
        player.piggyBank.Earn(100000);
        core::Get<services::PlayStatistics>().DismissAd();
        core::Get<services::PlayStatistics>().DismissAd();
        game.Command("option OpenAllFloors");
        game.Command("advance 2");
    }
    void Launch(int rockets)
    {
        core::GameSession::Current()->Model().totalRocketsLaunched += rockets;
        core::Get<shop::OffersManager>().Reset();
        game.Command("advance 12");
    }
    /// Then offers open by themselves.
    void ComeBack()
    {
        game.Command("tap Footer/Map/Tab");
        game.Command("advance 1");
        game.Command("back");
        game.Command("advance 12");
    }
    std::string Badges() const
    {
        std::string seen;
        for (const char* badge : {"NoAds", "Deal", "Region", "PiggyBank", "Reminder"}) {
            seen += Sees(std::string("OfferBadges/") + badge) ? std::string(badge) + ' ' : "";
        }
        return seen;
    }
    void Tap(const std::string& path)
    {
        game.Command("tap " + path);
        game.Command("advance 1.5");
    }
};

} // namespace

TEST_CASE_FIXTURE(
    Regular,
    "From the fourth launch on, three offers at most stand at the edge, and each leads to what it promises")
{
    Launch(3);
    CHECK(Badges().empty());
    Launch(4);
    CHECK(Badges() == "NoAds Region PiggyBank ");
    engine::PretendReachability(false);
    game.Command("advance 2.5");
    CHECK(Badges().empty());
    engine::PretendReachability(true);
    game.Command("advance 2.5");

    Tap("OfferBadges/PiggyBank");
    CHECK(Sees("PigOffer"));
    game.Command("back");
    game.Command("advance 1.5");
    CHECK(Badges() == "NoAds Region Reminder ");

    for (const char* offer : {"NoAds", "Region"}) {
        INFO(offer);
        Tap(std::string("OfferBadges/") + offer);
        Tap(std::string(offer == std::string("NoAds") ? "NoAdsOffer" : "BundleOffer") + "/Buy");
        Tap("PurchaseSheet/Buy");
        while (Sees("ItemEarned/CloseButton")) {
            game.Command("back");
            game.Command("advance 1");
        }
        CHECK_FALSE(Sees("NoAdsOffer"));
        CHECK_FALSE(Sees("BundleOffer"));
    }
    CHECK(economy::Player::Current().inventory.HasItem(economy::ItemIds::NoAds));
    CHECK(core::Get<shop::OffersManager>().regionalBundles.Bundles().empty());
}

TEST_CASE_FIXTURE(Regular, "A deal comes by itself, waits at the edge when it is put off, and is paid once")
{
    core::GameSession::Current()->Model().availableHangars.push_back(core::HangarId::SecondHangar);
    Launch(8);
    REQUIRE(Sees("ItemOffer"));
    game.Command("back");
    game.Command("advance 1.5");
    CHECK(Badges() == "NoAds Deal Region ");

    // Nothing covers the shop for who has to go there first.
    economy::IntWallet& cash = economy::Player::Current().hardCurrencyWallet;
    const int saved = cash.Current();
    cash.Spend(saved);
    for (const char* step : {"OfferBadges/Deal", "ItemOffer/Buy", "NoMoneyUI/Confirm"}) {
        Tap(step);
    }
    CHECK_FALSE(Sees("ItemOffer"));
    cash.Earn(saved, economy::CurrencyEarnSource::Hack);
    Tap("Footer/Shop/Return");

    Tap("OfferBadges/Deal");
    const int before = cash.Current();
    const int price = core::Get<shop::OffersManager>().deal.Item().sale.price.IntValue();
    Tap("ItemOffer/Buy");
    CHECK(cash.Current() == before);
    Tap("CurrencyConfirmationUI/Confirm");
    CHECK(cash.Current() == before - price);
    CHECK_FALSE(Sees("ItemOffer"));
    game.Command("advance 1");
    Tap("ItemEarned/CloseButton");
    ui::LootBoxManager::CloseLootBoxScene();
    game.Command("advance 1");
    CHECK(Badges() == "NoAds Region PiggyBank ");

    // The next one comes with the next visit, once this one's time is over.
    game.Command("advance 310");
    Launch(0);
    CHECK_FALSE((Sees("ItemOffer") || Sees("BundleOffer"))); // he is at work
    ComeBack();
    CHECK((Sees("ItemOffer") || Sees("BundleOffer")));
}

TEST_CASE_FIXTURE(Regular, "Who opens one panel after another gets his deal as soon as he rests")
{
    core::GameSession::Current()->Model().availableHangars.push_back(core::HangarId::SecondHangar);
    core::GameSession::Current()->Model().totalRocketsLaunched += 8;
    core::Get<shop::OffersManager>().Reset();
    for (int panel = 0; panel < 20; ++panel) {
        for (const char* step : {"tap Unlocked", "advance 2", "tap UpgradePanel/Close", "advance 1.5"}) {
            game.Command(step);
        }
        CHECK_FALSE(Sees("ItemOffer"));
    }
    game.Command("advance 2");
    CHECK(Sees("ItemOffer"));
}

TEST_CASE_FIXTURE(Regular, "No offer opens in a new place before its first crew works")
{
    core::GameSession::Current()->Model().totalRocketsLaunched += 8;
    core::Get<shop::OffersManager>().Reset();
    Do({"option UnlockAllHangars", "tap Footer/Map/Tab", "advance 3", "tap Enter", "advance 20"});
    CHECK_FALSE(Sees("ItemOffer"));
    game.Command("option OpenAllFloors");
    ComeBack();
    CHECK(Sees("ItemOffer"));
}

TEST_CASE_FIXTURE(Regular,
                  "No offer comes soon after another one, over an incident or over a lesson, nor is it lost")
{
    core::GameSession::Current()->Model().availableHangars.push_back(core::HangarId::SecondHangar);
    Launch(8);
    REQUIRE(Sees("ItemOffer"));
    game.Command("back");
    game.Command("advance 1");
    core::Get<services::AdManager>().SetDummyProvider();
    for (int film = 0; film < 2; ++film) {
        core::Get<services::AdManager>().ShowRewardedAd(services::AdType::Rewarded, "Other", {});
        game.Command("advance 12");
    }
    CHECK_FALSE(Sees("NoAdsOffer"));

    game.Command("option StartIncident Fire");
    game.Command("advance 300");
    ComeBack();
    CHECK_FALSE(Sees("NoAdsOffer"));
    core::Get<boosts::IncidentManager>().CallOff(core::HangarId::FirstHangar);
    game.Command("option ShowOrrin Main/tutorial_first_dynamic_event_01");
    game.Command("advance 1");
    CHECK(core::Tutorial().IsTeaching());
    game.Command("advance 12");
    CHECK_FALSE(Sees("NoAdsOffer"));
    game.Command("advance 17");
    CHECK(Sees("NoAdsOffer"));
}

TEST_CASE_FIXTURE(Regular, "An offer leaves when its time is over, and what is being paid goes on")
{
    core::GameSession::Current()->Model().availableHangars.push_back(core::HangarId::SecondHangar);
    Launch(8);
    REQUIRE(Sees("ItemOffer"));
    const economy::IntWallet& cash = economy::Player::Current().hardCurrencyWallet;
    const int price = core::Get<shop::OffersManager>().deal.Item().sale.price.IntValue();
    const int before = cash.Current();
    Tap("ItemOffer/Buy");
    game.Command("advance 600");
    CHECK_FALSE(Sees("ItemOffer"));
    Tap("CurrencyConfirmationUI/Confirm");
    CHECK(cash.Current() == before - price);
}

TEST_CASE_FIXTURE(Regular, "A sponsor's card pays who stays, and a player without ads never sees one")
{
    int rewards = 0;
    const auto ask = [&] {
        core::Get<services::AdManager>().ShowRewardedAd(services::AdType::Rewarded, "Other",
                                                        [&] { ++rewards; });
        game.Command("advance 1");
    };
    ask();
    Tap("SponsorCard/Leave");
    CHECK(rewards == 0);
    ask();
    game.Command("advance 6");
    CHECK(rewards == 0);
    game.Command("advance 2");
    CHECK(rewards == 1);
    CHECK_FALSE(Sees("SponsorCard"));

    // An alert that waits for its button keeps nothing back.
    ask();
    ui::PopupManager::DisplayAlert("Title", "Body", {}, "Fine", ui::PopupManager::AboveMap);
    game.Command("advance 9");
    CHECK(rewards == 2);
    CHECK_FALSE(Sees("SponsorCard"));
    Tap("ConfirmationPopup/Confirm");

    // Who leaves the game in the middle of it is welcomed when it is over.
    core::GameSession::Current()->Model().totalRocketsLaunched = 3;
    game.Command("option OpenAllFloors");
    ask();
    game.Command("away 4000");
    game.Command("advance 1");
    CHECK_FALSE(Sees("idle_reward"));
    game.Command("advance 8");
    Tap("idle_reward/Collect");

    core::Get<services::AdManager>().SetDummyProvider();
    ask();
    CHECK(rewards == 4);
    CHECK_FALSE(Sees("SponsorCard"));
}

TEST_CASE_FIXTURE(Regular, "An ad that nobody has seen ends with its game")
{
    services::AdManager& ads = core::Get<services::AdManager>();
    const engine::Lock hidden = ui::PersistentUI::Current()->Hide();
    ads.ShowRewardedAd(services::AdType::Rewarded, "Other", {});
    REQUIRE(ads.IsShowing());
    game.Command("option Reload");
    game.Command("advance 5");
    CHECK_FALSE(ads.IsShowing());
}
