#include "boosts/roulette/boost_roulette.h"
#include "core/save/game_session_model.h"
#include "core/save/save_folder.h"
#include "economy/game_fixture.h"
#include "economy/player/player.h"
#include "economy/remote_settings.h"
#include "expected_errors.h"
#include "game/running_game.h"
#include "screens/roulette/boost_roulette_ui.h"
#include "screens/roulette/wheel_stop.h"
#include "services/remote_value.h"
#include "shop/iap_manager.h"

#include <doctest/doctest.h>

#include <filesystem>
#include <fstream>

using boosts::BoostRoulette;
using boosts::RouletteSettings;

namespace {

/// Its boost is never drawn.
void OfferWheel(const SaveFolder& folder, const std::string& slices, const std::string& spins)
{
    std::filesystem::create_directories(folder.path);
    std::ofstream(folder.path / "remote_values.json")
        << R"({"rouletteSettings": {"presets": [{"rewards": [)" << slices
        << R"({"sliceId": "boost", "reward": {"multiplier": {"value": 2, "duration": 60}}}]}], "spinSettings": [)"
        << spins << "]}}";
}

/// One spin, which always brings 10 in Space Cash.
void OfferGenerousWheel(const SaveFolder& folder)
{
    OfferWheel(folder, R"({"baseSpinChance": 1, "reward": {"currency": {"type": 1, "amount": 10}}},)",
               R"({"type": 0})");
}

int Cash()
{
    return core::Get<economy::Player>().hardCurrencyWallet.Current();
}

BoostRoulette& Wheel()
{
    return core::Get<BoostRoulette>();
}

} // namespace

TEST_CASE("What the wheel has drawn is paid once, whenever the game ends")
{
    const SaveFolder folder;
    OfferGenerousWheel(folder);
    std::vector<std::filesystem::path> copies;
    const auto kill = [&] {
        copies.push_back(folder.path.string() + "-killed-" + std::to_string(copies.size()));
        std::filesystem::copy(folder.path, copies.back(), std::filesystem::copy_options::recursive);
    };
    int before = 0;
    {
        RunningGame game(folder.path);
        game.Load();
        game.Command("save");
        before = Cash();
        core::Get<ui::PersistentUI>().Find<ui::BoostRouletteUI>()->Open();
        game.Command("advance 1");
        game.Command("tap Spin");
        kill();
        game.Command("advance 1");
        game.Command("tap Stop");
        game.Command("advance 12");
        game.Command("save");
        kill();
        CHECK(Cash() == before);
        CHECK(Wheel().OnCooldown());
        game.Command("tap roulette/Leave");
        CHECK(Cash() == before + 10);
        game.Command("advance 0.1");
        kill();
    }
    kill(); // closed as a player closes it
    for (const std::filesystem::path& copy : copies) {
        for (int start = 0; start < 2; ++start) {
            CAPTURE(copy);
            core::Persistence::Unload();
            RunningGame game(copy);
            game.Load();
            game.Command("advance 1");
            CHECK(Cash() == before + 10);
            CHECK(Wheel().OnCooldown());
            CHECK(core::GameSession::Current()->Model().boostRouletteModel.pendingRewards.empty());
        }
        std::filesystem::remove_all(copy);
    }
}

TEST_CASE("What an earlier visit has won is paid with the next, if nothing was paid in between")
{
    const SaveFolder folder;
    OfferGenerousWheel(folder);
    {
        RunningGame game(folder.path);
        game.Load();
        Wheel().Spin();
        core::GameSession::Current()->Model().endGameModel.collectedRewards = false; // shown first
    }
    core::Persistence::Unload();
    RunningGame game(folder.path);
    game.Load();
    const int before = Cash();
    Wheel().ResetCooldown();
    Wheel().Spin();
    Wheel().Leave();
    CHECK(Cash() == before + 20);
    Wheel().ResetCooldown();
    Wheel().Spin();
    Wheel().Leave();
    CHECK(Cash() == before + 30);
}

TEST_CASE("What is owed comes when the player has seen what his rocket brought")
{
    const SaveFolder folder;
    OfferGenerousWheel(folder);
    {
        RunningGame game(folder.path);
        game.Load();
        Wheel().Spin();
        core::GameSession::Current()->Model().endGameModel.collectedRewards = false;
    }
    core::Persistence::Unload();
    RunningGame game(folder.path);
    game.Load();
    const auto& owed = core::GameSession::Current()->Model().boostRouletteModel.pendingRewards;
    CHECK(owed.size() == 1);
    game.Command("advance 20");
    game.Command("tap EndGame/NextMission");
    game.Command("advance 5");
    CHECK(owed.empty());
}

TEST_CASE("The wheel rests by the calendar")
{
    economy::RemoteSettings::BoostRoulette::Cooldown.SetValue(600);
    const SaveFolder folder;
    OfferGenerousWheel(folder);
    RunningGame game(folder.path);
    game.Load();
    Wheel().Spin();
    Wheel().Leave();
    core::IncomeBoostRouletteModel& model = core::GameSession::Current()->Model().boostRouletteModel;

    SUBCASE("however fast the game runs")
    {
        game.World().Time().SetScale(10);
        game.Command("advance 590");
        CHECK(Wheel().AvailableSpins() == 0);
        game.Command("advance 12");
        CHECK(Wheel().AvailableSpins() == 1);
    }
    SUBCASE("from the player's leaving on")
    {
        Wheel().ResetCooldown();
        Wheel().Spin();
        game.Command("advance 300");
        Wheel().Leave();
        game.Command("advance 590");
        CHECK(Wheel().AvailableSpins() == 0);
    }
    SUBCASE("while the game is left")
    {
        game.Command("away 700");
        game.Command("advance 1.1");
        CHECK(Wheel().AvailableSpins() == 1);
    }
    SUBCASE("never longer than one rest, though the clock was ahead once")
    {
        model.cooldownEndTime = engine::UtcNow().AddDays(30);
        game.Command("advance 602");
        CHECK(Wheel().AvailableSpins() == 1);
    }
    economy::RemoteSettings::BoostRoulette::Cooldown.Reset();
}

TEST_CASE("A spin is paid for, and what it wins leaves the wheel")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    economy::IntWallet& cash = core::Get<economy::Player>().hardCurrencyWallet;
    Wheel().Refresh();
    const std::size_t slices = Wheel().Slices().size();
    const int spins = Wheel().MaxSpins();
    for (int spin = 0; spin < spins; ++spin) {
        CHECK(Wheel().Slices().size() == slices - spin);
        CHECK(Wheel().AvailableSpins() == spins - spin);
        const auto price = Wheel().SpinPrice().type;
        CHECK((price == economy::PriceType::Free) == (spin == 0));
        if (spin == spins - 1) {
            CHECK(price == economy::PriceType::Ad); // he can't pay the last one
            cash.Earn(20, economy::CurrencyEarnSource::Other);
            CHECK(Wheel().SpinPrice().type == economy::PriceType::Currency);
        }
        Wheel().Spin();
        Wheel().Spin();            // the second press asks for nothing
        game.Command("advance 9"); // a sponsor's card, for one of them
        Wheel().EndSpin();
    }
    CHECK(cash.Current() == 0);
    CHECK(Wheel().OnCooldown());
    CHECK_FALSE(Wheel().Won().empty());
    Wheel().Leave();
    Wheel().ResetCooldown();
    Wheel().Refresh();
    CHECK(Wheel().Slices().size() == slices); // and comes back with the next series
}

TEST_CASE("A spin whose wheel is taken off the screen is won all the same")
{
    const SaveFolder folder;
    OfferGenerousWheel(folder);
    RunningGame game(folder.path);
    game.Load();
    auto& hud = core::Get<ui::PersistentUI>();
    hud.Find<ui::BoostRouletteUI>()->Open();
    game.Command("advance 1");
    game.Command("tap Spin");
    game.Command("advance 0.5");
    REQUIRE(Wheel().Won().empty());
    const engine::Lock hidden = hud.Hide();
    CHECK(Wheel().Won().size() == 1);
}

TEST_CASE("A prize too small to be seen in what was won before joins it")
{
    const SaveFolder folder;
    OfferWheel(folder, R"({"baseSpinChance": 1e9, "reward": {"currency": {"type": 0, "amount": 100000}}},
        {"baseSpinChance": 1, "reward": {"currency": {"type": 0, "amount": 1}}},)",
               R"({"type": 0}, {"type": 0})");
    RunningGame game(folder.path);
    game.Load();
    game.Command("option OpenAllFloors");
    core::Get<ui::PersistentUI>().Find<ui::BoostRouletteUI>()->Open();
    for (int spin = 0; spin < 2; ++spin) {
        game.Command("advance 1");
        game.Command("tap Spin");
        game.Command("advance 1");
        game.Command("tap Stop");
        game.Command("advance 12");
    }
    CHECK(Wheel().Won().size() == 1);
}

TEST_CASE("A bought spin is one of the wheel that it was bought for")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    boosts::BoughtWheel then;
    then.activeBalance.resize(2);
    then.activeBalance[0].reward.multiplier = {2, 60};
    then.activeBalance[1].reward.currency = {core::CurrencyType::Hard, 7};
    then.activeBalance[1].baseSpinChance = 1;
    shop::IAPManager::Details details;
    details.properties.Set(boosts::BoughtWheel::Property, then);
    core::Get<shop::IAPManager>().Buy("com.quorvane.cobaltline.gear.spin", details);
    game.Command("advance 1");
    game.Command("tap PurchaseSheet/Buy");
    game.Command("advance 1");
    CHECK(Cash() == 0);
    Wheel().Leave();
    CHECK(Cash() == 7);
    Wheel().Leave();
    CHECK(Cash() == 7);
    CHECK(Wheel().OnCooldown());
}

TEST_CASE("A faulty wheel from outside isn't played")
{
    const ExpectedErrors errors{"Drop table not found. Id: no_such", "The remote wheel isn't used"};
    const GameFixture game;
    const auto change = [](const std::function<void(RouletteSettings&)>& how) {
        RouletteSettings settings = boosts::CurrentRouletteSettings();
        how(settings);
        return FindFault(settings);
    };
    CHECK(change([](RouletteSettings&) {}).empty());
    const std::vector<std::pair<const char*, std::function<void(RouletteSettings&)>>> faults{
        {"no presets", [](auto& wheel) { wheel.presets.clear(); }},
        {"no prices", [](auto& wheel) { wheel.spinSettings.clear(); }},
        {"more spins than slices", [](auto& wheel) { wheel.spinSettings.resize(8); }},
        {"presets that don't fit together",
         [](auto& wheel) {
             wheel.presets.push_back(wheel.presets[0]);
             wheel.presets[1].rewards.pop_back();
         }},
        {"a price of nothing",
         [](auto& wheel) {
             wheel.spinSettings[1] = {economy::PriceType::Currency, {}};
         }},
        {"a negative chance", [](auto& wheel) { wheel.presets[0].rewards[2].baseSpinChance = -1; }},
        {"nothing to win", [](auto& wheel) { wheel.presets[0].rewards[0].reward = {}; }},
        {"an unknown item",
         [](auto& wheel) {
             wheel.presets[0].rewards[0].reward.item = {"no_such", 1};
         }},
        {"an unknown table",
         [](auto& wheel) {
             wheel.presets[0].rewards[1].reward.dropTable = {"no_such", 1};
         }},
    };
    for (const auto& [what, fault] : faults) {
        CAPTURE(what);
        CHECK_FALSE(change(fault).empty());
    }
    SetRemotely("rouletteSettings", R"({"presets": [{"rewards": []}], "spinSettings": [{"type": 0}]})");
    CHECK(boosts::CurrentRouletteSettings().presets[0].rewards.size() == 8);
    SetRemotely("rouletteSettings", R"({"presets": [], "spinSettings": []})");
}

TEST_CASE("Equal prizes become one")
{
    const auto boost = [](int multiplier, float duration) {
        return boosts::BoostPrize{multiplier, duration};
    };
    const auto cash = [](int amount) { return economy::Currency(amount, core::CurrencyType::Hard); };
    std::vector<boosts::RoulettePrize> won;
    for (const boosts::RoulettePrize& prize : std::vector<boosts::RoulettePrize>{
             boost(2, 300), cash(5), boost(3, 300), boost(3, 600), cash(7), boosts::ItemPrize{"a", 1},
             boosts::ItemPrize{"b", 1}, boosts::ItemPrize{"a", 2}}) {
        Stack(won, prize);
    }
    std::string texts;
    for (const boosts::RoulettePrize& prize : won) {
        texts += AmountText(prize) + ' ';
    }
    CHECK(texts == "5x +12 3x x3 x1 ");
}

TEST_CASE("The wheel comes to rest on the slice that was drawn")
{
    for (int slices = 2; slices <= 12; ++slices) {
        for (int target = 0; target < slices; ++target) {
            const float from = 37.0f * static_cast<float>(target * slices);
            const ui::WheelStop stop(from, slices, target, target % 2 == 0 ? 0.1f : 0.9f);
            CAPTURE(slices);
            CAPTURE(target);
            CHECK(ui::SliceAt(stop.Rest(), slices) == target);
            CHECK(stop.Rest() >= from + 3 * 360);
            CHECK(stop.At(0) == doctest::Approx(from));
            CHECK(stop.At(stop.Seconds()) == doctest::Approx(stop.Rest()));
            // It goes on at the speed that it had.
            CHECK((stop.At(0.05) - from) / 0.05f == doctest::Approx(ui::WheelStop::FreeSpeed).epsilon(0.1));
        }
    }
}
