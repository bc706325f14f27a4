#include "boosts/income_boost_manager.h"
#include "boosts/production_rate.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/save/save_folder.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/ui/inspect.h"
#include "game/running_game.h"
#include "screens/universe_map/universe_map.h"
#include "services/ads/ad_manager.h"
#include "shop/iap_manager.h"
#include "shop/local_store.h"

#include <doctest/doctest.h>

namespace {

// A hangar at work, a few launches into the game.
struct Veteran {
    Veteran()
    {
        RunningGame beginning(folder.path);
        beginning.Load();
        core::GameInfo& hangar = core::HangarSession::Current()->Info();
        for (core::Floor* floor :
             {hangar.Deliverer().get(), hangar.Elevator().get(), hangar.Floors()[0].get()}) {
            floor->locked = false;
            floor->level = 20;
        }
        core::GameSession::Current()->Model().totalRocketsLaunched = 4;
        economy::Player::Current().inventory.Add(economy::ItemIds::FirstBattery, 2);
    }

    double Coins() const { return economy::Player::Current().softCurrencyWallet.Current().ToDouble(); }
    // A number as the player reads it: 1.23K.
    double Read(const std::string& path)
    {
        const std::string answer = game->Command("get " + path);
        const std::size_t start = answer.find(R"("text":")") + 8;
        std::size_t digits = 0;
        const double value = std::stod(answer.substr(start), &digits);
        const char unit = answer[start + digits];
        return value * (unit == 'K' ? 1e3 : unit == 'M' ? 1e6 : 1);
    }

    SaveFolder folder;
    std::unique_ptr<RunningGame> game;
};

} // namespace

TEST_CASE_FIXTURE(Veteran, "Who comes back is paid what the popup says, by the choice he taps")
{
    game = std::make_unique<RunningGame>(folder.path);
    game->Load();
    game->Command("advance 1");
    game->Command("away 20000");
    game->Command("advance 1");
    game->Command("back"); // it wants an answer
    game->Command("advance 0.5");

    SUBCASE("plainly")
    {
        const double before = Coins();
        const double offer = Read("idle_reward/IdleGain");
        game->Command("tap idle_reward/Collect");
        CHECK(Coins() - before == doctest::Approx(offer).epsilon(0.02));
    }
    SUBCASE("with an ad")
    {
        const double before = Coins();
        const double offer = Read("AdGain");
        game->Command("tap idle_reward/AdBoost");
        game->Command("advance 3");
        game->Command("tap SponsorCard/Leave");
        game->Command("advance 1");
        CHECK(Coins() - before < offer / 2); // for nothing, nothing
        game->Command("tap idle_reward/AdBoost");
        game->Command("advance 8.5");
        CHECK(Coins() - before == doctest::Approx(offer).epsilon(0.02));
        CHECK(economy::Player::Current().adCurrencyWallet.Current() == 5);
    }
    SUBCASE("for Space Cash, once he can pay it")
    {
        const double before = Coins();
        game->Command("tap CurrencyBoost");
        game->Command("advance 0.5");
        game->Command("tap NoMoneyUI/Confirm"); // leads to the shop; the offer waits
        game->Command("advance 0.5");
        CHECK_THROWS(game->Command("get CurrencyGain"));
        game->Command("tap Footer/Shop/Return");
        game->Command("advance 0.5");
        CHECK(Coins() == before);
        economy::IntWallet& cash = economy::Player::Current().hardCurrencyWallet;
        cash.Earn(31, economy::CurrencyEarnSource::Other);
        const double offer = Read("CurrencyGain");
        CHECK(offer == Read("AdGain")); // he pays for the time
        game->Command("tap CurrencyBoost");
        game->Command("advance 0.5");
        game->Command("tap CurrencyConfirmationUI/Confirm");
        CHECK(Coins() - before == doctest::Approx(offer).epsilon(0.02));
        CHECK(cash.Current() == 1);
    }
    game->Command("advance 0.5");
    CHECK_THROWS(game->Command("get idle_reward/IdleGain"));
}

TEST_CASE_FIXTURE(Veteran, "A game that ends in the middle of an ad leaves the time away to the next one")
{
    game = std::make_unique<RunningGame>(folder.path);
    game->Load();
    game->Command("advance 1");
    core::Get<services::AdManager>().ShowRewardedAd(services::AdType::Rewarded, "Other", [] {});
    game->Command("advance 0.5");
    game->Command("away 20000");
    core::ApplicationSession::Current()->Reload();
    game->Command("advance 5");
    CHECK(Read("idle_reward/IdleGain") > 0);
}

TEST_CASE_FIXTURE(Veteran, "Time that was played isn't paid once more as time away")
{
    game = std::make_unique<RunningGame>(folder.path);
    game->Load();
    game->Command("option UnlockAllHangars");
    game->Command("advance 1");
    const double rate = boosts::GetIdleRewardPerSecond(core::HangarSession::Current()->Info()).ToDouble();
    double paid = 0;
    const auto count = [&](const foundation::Number& coins, economy::CurrencyEarnSource source,
                           const economy::SourcePosition&) {
        paid += source == economy::CurrencyEarnSource::IdleReward ? coins.ToDouble() : 0;
    };
    economy::Player::Current().softCurrencyWallet.OnEarn.Always(count);
    economy::Player::Current().softCurrencyWallet.OnEarnSilent.Always(count);
    for (const char* way : {"the map", "another place"}) {
        CAPTURE(way);
        game->Command("advance 200");
        if (std::string_view(way) == "the map") {
            core::Get<ui::UniverseMap>().Open();
            game->Command("advance 1");
            core::Get<ui::UniverseMap>().Close();
        } else {
            core::GameSession::Current()->ChangeGameContext(core::HangarId::SecondHangar);
        }
        game->Command("advance 1");
        CHECK(paid < 10 * rate);
    }
    // What is played up to a save stands in it, however the game ends after that.
    game->Command("advance 200");
    core::GameSession::Current()->Save();
    CHECK(core::HangarSession::Current()->Info().LastGameTimeDateUtc() == engine::UtcNow());
}

TEST_CASE_FIXTURE(Veteran, "A save between leaving and coming back takes nothing of the time away")
{
    game = std::make_unique<RunningGame>(folder.path);
    game->Load();
    // As a season does that begins meanwhile.
    const engine::Subscription saving = core::ApplicationSession::Current()->OnPause.Subscribe(
        [](bool) { core::GameSession::Current()->Save(); });
    game->Command("option UnlockAllHangars");
    core::GameSession::Current()->ChangeGameContext(core::HangarId::SecondHangar);
    core::GameSession::Current()->ChangeGameContext(core::HangarId::FirstHangar);
    game->Command("advance 1");
    const double income = boosts::GetIdleRewardPerSecond(core::HangarSession::Current()->Info()).ToDouble();
    game->Command("away 20000");
    game->Command("advance 1");
    CHECK(Read("idle_reward/IdleGain") == doctest::Approx(20000 * income).epsilon(0.02));
}

TEST_CASE_FIXTURE(Veteran, "Who has bought himself free of ads waits for none, the next day neither")
{
    for (const bool isNextDay : {false, true}) {
        CAPTURE(isNextDay);
        game.reset();
        core::Persistence::Unload();
        game = std::make_unique<RunningGame>(folder.path);
        game->Load();
        if (!isNextDay) {
            core::Get<shop::LocalStore>().ask = [](const shop::Product&,
                                                   const shop::LocalStore::Answer& answer) { answer(true); };
            core::Get<shop::IAPManager>().Buy(std::string(shop::ProductIds::NoAds), {});
        }
        bool rewarded = false;
        core::Get<services::AdManager>().ShowRewardedAd(services::AdType::Rewarded, "Other",
                                                        [&rewarded] { rewarded = true; });
        game->Command("advance 0.5");
        CHECK(rewarded);
    }
}

TEST_CASE_FIXTURE(Veteran, "A battery is used at the tower's top and multiplies what comes in")
{
    game = std::make_unique<RunningGame>(folder.path);
    game->Load();
    game->Command("advance 1");
    game->Command("tap boost_panel");
    game->Command("advance 0.5");
    game->Command("tap battery");
    game->Command("advance 0.5");
    CHECK(core::Get<boosts::IncomeBoostManager>().TotalMultiplier() == 1);
    game->Command("tap item_confirmation/Confirm");
    CHECK(core::Get<boosts::IncomeBoostManager>().TotalMultiplier() == 2);
    CHECK(economy::Player::Current().inventory.FindByItemId(economy::ItemIds::FirstBattery)->remainingUses ==
          1);
    game->Command("advance 0.5");
    CHECK(engine::ui::TextOn(engine::ui::FindActive("battery/Count")) == "x1");
    game->Command("tap boost_hub/Close");
    game->Command("advance 0.5");
    CHECK(Read("boost_panel/Multiplier") == 2);

    game->Command("advance 901"); // it lasts a quarter of an hour
    CHECK(core::Get<boosts::IncomeBoostManager>().TotalMultiplier() == 1);
    CHECK_THROWS(game->Command("get boost_panel/Multiplier"));
}
