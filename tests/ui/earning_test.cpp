/*
 * Runs whole games on a fresh save folder and watches how earnings reach the screen: counters, the
 * reveal of items, chests, and the marker for something out of view. Rewards go in through the
 * wallets and the economy's functions, time moves only by commands, and the results are read from
 * the interface. Each test case gets its own Earning, so no wallet or queue carries over.
 */
#include "core/save/save_folder.h"
#include "economy/player/player.h"
#include "economy/player/reward.h"
#include "engine/ui/inspect.h"
#include "expected_errors.h"
#include "game/running_game.h"
#include "screens/loot_box/loot_box_manager.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/hud/persistent_ui.h"
#include "ui/indicators/actor_indicator_ui.h"

#include <doctest/doctest.h>

namespace {

// A loaded game, two seconds in. The folder is declared before the game because the game is built
// from its path, and it is also destroyed after it.
struct Earning {
    Earning()
    {
        game.Load();
        game.Command("advance 2");
    }
    bool CashShows(const std::string& text)
    {
        // The closing quote is part of the search, so the whole text must match: "20" isn't found
        // in a counter that shows "205".
        return game.Command("get Cash/Amount").find("\"text\":\"" + text + "\"") != std::string::npos;
    }

    SaveFolder folder;
    RunningGame game{folder.path};
    economy::IntWallet& Cash() const { return economy::Player::Current().hardCurrencyWallet; }
};

} // namespace

TEST_CASE_FIXTURE(Earning, "A counter waits for what flies to it, and always ends on the wallet's value")
{
    const auto earn = [&](int amount) { Cash().Earn(amount, economy::CurrencyEarnSource::DailyReward); };
    earn(200);
    game.Command("advance 0.3");
    CHECK(CashShows("0"));
    // A silent gain in the middle of a flight: the wallet holds 205 by now, and the counter must
    // end there and not on the announced 200.
    Cash().EarnSilent(5, economy::CurrencyEarnSource::DailyReward);
    game.Command("advance 1.5");
    CHECK(CashShows("205"));

    earn(10);
    // 205 + 10 - 100 = 115. The spending settles the counter on the wallet's value, so the 10
    // still in flight must not be added a second time on arrival.
    Cash().Spend(100); // seen at once
    game.Command("advance 0.45");
    for (int i = 0; i < 20; ++i) {
        CHECK(CashShows("115")); // nor do those on their way change it
        game.Command("advance 0.1");
    }

    earn(10);
    // The icons for these 10 will never arrive, so the counter has to take the value over in this
    // very call: no time passes before the check for 125.
    ui::FeedbackManager::Current()->SetParticlesActive(false);
    CHECK(CashShows("125"));
    // With the particles off there is nothing to wait for, and half a second is enough for gains
    // and silent spending alike.
    earn(10);
    game.Command("advance 0.5");
    CHECK(CashShows("135"));
    Cash().SpendSilent(5);
    game.Command("advance 0.5");
    CHECK(CashShows("130"));
}

TEST_CASE_FIXTURE(Earning, "The counter that comes with the first gems counts them up from nothing")
{
    economy::Player::Current().adCurrencyWallet.Earn(5, economy::CurrencyEarnSource::DailyReward);
    const auto shown = [] { return engine::ui::TextOn(engine::ui::FindActive("Gems/Amount")); };
    CHECK(shown() == "0");
    // Comparing strings works here because every value from 0 to 5 has a single digit. Each round
    // checks that the counter neither steps back nor overshoots.
    for (std::string last = "0"; last != "5"; last = shown()) {
        game.Command("advance 0.1");
        REQUIRE(shown() >= last);
        REQUIRE(shown() <= "5");
    }

    // The leaders' page takes it away while the "+5" still rises.
    economy::Player::Current().adCurrencyWallet.Earn(5, economy::CurrencyEarnSource::DailyReward);
    game.Command("advance 0.3");
    game.World().Present();
    engine::Object& gems = engine::ui::FindActive("Gems");
    const engine::ui::Rect& gain = *gems.Child("GemsNotification")->rect;
    // Without this the last check would prove nothing, as a gain that never appeared has no alpha
    // either.
    REQUIRE(gain.Alpha() > 0);
    gems.SetActive(false);
    // Hiding cuts the rise short; on return the "+5" must not hang there half faded.
    gems.SetActive(true);
    CHECK(gain.Alpha() == 0);
}

TEST_CASE_FIXTURE(Earning, "A chest opens after its turn, and the rest waits for its end")
{
    const ExpectedErrors errors{"Multiple attempts to open lootbox scene"};
    const ui::ItemEarnedFeedback& reveal = ui::FeedbackManager::Current()->ItemEarned();
    // Both rewards line up for the reveal, the chest first. The "back" below dismisses its
    // announcement, and only that opens the chest.
    economy::ApplyItemReward("shop_worker_chest_00", 1);
    economy::ApplyItemReward("boost_income_local_03", 2);
    game.Command("advance 1.2");
    game.Command("back");
    game.Command("advance 0.1");
    CHECK(ui::LootBoxManager::IsOpen());
    CHECK_THROWS(game.Command("get Locked")); // the hangar's buttons are gone meanwhile
    CHECK_FALSE(reveal.IsVisible());
    // Joins the queue behind the boost while the chest is open, and has to wait as well.
    economy::Context().feedback->ShowCurrency({5, core::CurrencyType::Hard});
    game.Command("advance 3");
    CHECK_FALSE(reveal.IsVisible());
    bool wentOn = false;
    // A second chest is refused with the expected error, yet its callback runs before the call
    // returns; a caller that waits for it would otherwise hang.
    ui::LootBoxManager::OpenLootBox("shop_worker_chest_00", {}, [&wentOn] { wentOn = true; });
    CHECK(wentOn); // there is room for one only, but nobody waits in vain

    ui::LootBoxManager::CloseLootBoxScene();
    // Two reveals are left, the boost and the currency. Each needs its time on screen before
    // "back" can dismiss it.
    for (int left = 2; left > 0; --left) {
        game.Command("advance 1.5");
        CHECK(reveal.IsVisible());
        game.Command("back");
    }
    game.Command("advance 0.5");
    CHECK_FALSE(reveal.IsVisible());
    CHECK_NOTHROW(game.Command("get Locked"));
}

TEST_CASE_FIXTURE(Earning, "A marker stands at the edge of the free screen while its target is beyond it")
{
    const engine::Camera& camera = *engine::Camera::Main();
    engine::Object& dog = engine::Object::Create("Dog");
    int taps = 0;
    ui::ActorIndicatorUI::Make({&dog}, *engine::Camera::Main(), "dog", [&] { ++taps; });
    // Puts the dog at a height given as a share of the view, 0 at the bottom and 1 at the top, and
    // returns the marker's centre on the canvas. So 0.5 is in sight, 1.5 above the screen and -1
    // below it.
    const auto place = [&](float height) {
        dog.SetWorldPosition(camera.ToWorld({0.5f, height}, 20));
        game.Command("advance 0.1");
        game.Command("shot " + (folder.path / "marker.png").string());
        const engine::Object* marker = ui::PersistentUI::Current()->Owner().Child("actor_indicator");
        return marker->rect->CanvasBounds().Centre();
    };
    const engine::ui::Bounds header = ui::PersistentUI::Current()->Header().rect->CanvasBounds();
    const engine::ui::Bounds footer = ui::PersistentUI::Current()->Footer().rect->CanvasBounds();
    // While the dog is in sight, the marker isn't removed but parked to the left of the canvas.
    CHECK(place(0.5f).x < 0);
    CHECK(place(1.5f).x < 300); // over the elevator's shaft, where it covers no button
    // The canvas counts upwards, so the header's lower edge is its min.y and the footer's upper
    // edge its max.y.
    CHECK(place(1.5f).y < header.min.y);
    CHECK(place(1.5f).y > header.min.y - 300); // room for the launch button
    CHECK(place(-1).y > footer.max.y);
    CHECK(place(-1).y < footer.max.y + 200);
    // The last place was below the screen, so the marker stands above the footer and can be
    // tapped.
    game.Command("tap Disc");
    CHECK(taps == 1);
    // The marker must not outlive its target: the next step clears it away.
    dog.Destroy();
    game.Command("advance 0.1");
    CHECK(ui::PersistentUI::Current()->Owner().Child("actor_indicator") == nullptr);
}
