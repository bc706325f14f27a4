#include "boosts/idle_reward_manager.h"
#include "boosts/income_boost_manager.h"
#include "boosts/production_rate.h"
#include "core/save/hangar_models.h"
#include "core/save/hangar_rules.h"
#include "economy/game_fixture.h"
#include "economy/items/item_ids.h"
#include "engine/data/json.h"
#include "engine/scene/world.h"
#include "foundation/routine/coroutine_runner.h"
#include "production/leaders/hangar_bonuses.h"
#include "production/mission/hangar.h"
#include "services/ads/ad_manager.h"
#include "services/ads/dummy_ad_provider.h"

#include <doctest/doctest.h>

#include <map>

using namespace boosts;
using foundation::Number;

namespace {

struct Popup final : IIdleRewardPopup {
    bool IsPending() const override { return offer.has_value(); }
    void Open(const IdleRewardOffer& made) override { offer = made; }
    void Close() override { offer.reset(); }

    std::optional<IdleRewardOffer> offer;
};

// A player with two hangars at work, seen from the map.
struct Away : GameFixture {
    Away()
    {
        world.Time().Simulate(engine::DateTime(2030, 5, 1, engine::DateTimeKind::Utc));
        Put(&modifiers);
        Put(&boosts);
        sessionModel.totalRocketsLaunched = 3;
        core::Rules().buildGoal = [](core::HangarId, int) { return Number(1e30); };
        AddHangar(core::HangarId::FirstHangar);
        sessionModel.availableHangars = {core::HangarId::FirstHangar};
        idle.popup = [this] { return &popup; };
        ads.Initialize(true);
    }
    ~Away() override { core::Rules() = {}; }

    core::GameInfo& AddHangar(core::HangarId id)
    {
        auto record = std::make_shared<core::GameInfoModel>();
        record->hangarId = id;
        production::Hangar& info =
            *hangars.emplace(id, std::make_unique<production::Hangar>(record)).first->second;
        production::ConnectBonuses(info);
        info.AddFloor()->locked = info.Elevator()->locked = info.Deliverer()->locked = false;
        info.UpdateLastGameTime();
        info.UpdateLastVisitedDate();
        sessionModel.availableHangars.push_back(id);
        return info;
    }
    core::GameInfo* Hangar(core::HangarId id) override
    {
        const auto found = hangars.find(id);
        return found == hangars.end() ? nullptr : found->second.get();
    }

    double Rate() { return GetIdleRewardPerSecond(Home()).ToDouble(); }
    core::GameInfo& Home() { return *hangars.at(core::HangarId::FirstHangar); }
    double Coins() const { return owner.softCurrencyWallet.Current().ToDouble(); }
    void ComeBackAfter(double seconds)
    {
        world.Time().Skip(seconds);
        idle.ShowIdleReward(core::HangarId::FirstHangar);
    }
    void PassFrames(int count)
    {
        for (int i = 0; i < count; ++i) {
            world.Step(1.0 / 60);
        }
    }

    engine::World world;
    foundation::CoroutineRunner& runner = engine::Object::Create("Game").Add<foundation::CoroutineRunner>();
    production::HangarModifiersManager modifiers{{}};
    std::map<core::HangarId, std::unique_ptr<production::Hangar>> hangars;
    engine::Event<bool> onPause;
    services::AdManager ads{runner, onPause, {.makeDefaultProvider = [this] {
                                return std::make_unique<services::DummyAdProvider>(runner);
                            }}};
    IncomeBoostManager boosts{sessionModel, runner, [] { return false; }};
    IdleRewardManager idle{ads, boosts};
    Popup popup;
};

} // namespace

TEST_CASE("The time away pays a fifth of the income, at once or through the popup, and only once")
{
    Away game;
    const double rate = game.Rate();
    REQUIRE(rate > 0);
    CHECK(rate == doctest::Approx(GetProductionPerSecond(game.Home()).ToDouble() * 0.2));

    game.ComeBackAfter(240);
    CHECK_FALSE(game.popup.offer);
    CHECK(game.Coins() == doctest::Approx(240 * rate));
    CHECK(game.Home().CurrentRocketBuildObjective()->current.ToDouble() == doctest::Approx(240 * rate));
    game.ComeBackAfter(0);
    CHECK(game.Coins() == doctest::Approx(240 * rate));

    game.ComeBackAfter(10 * 86400);
    REQUIRE(game.popup.offer);
    CHECK(game.popup.offer->idleTime == 604800);
    CHECK_FALSE(game.popup.offer->isFromElsewhere);
    CHECK(game.popup.offer->gain.ToDouble() == doctest::Approx(604800 * rate));
    game.ComeBackAfter(86400); // a week is the most, however often he looks in
    CHECK(game.popup.offer->gain.ToDouble() == doctest::Approx(604800 * rate));
    // Until the choice nothing is paid.
    CHECK_FALSE(game.Home().ClaimedIdleReward());
    CHECK(game.Coins() == doctest::Approx(240 * rate));
    game.idle.ApplyIdleReward(IdleRewardSource::None, true);
    game.idle.ApplyIdleReward(IdleRewardSource::None, true);
    CHECK(game.Coins() == doctest::Approx((604800 + 240) * rate));
    CHECK(game.Home().ClaimedIdleReward());
}

TEST_CASE("What waits in the popup grows by each further absence, not by the time played meanwhile")
{
    Away game;
    core::GameInfo& second = game.AddHangar(core::HangarId::SecondHangar); // idle all along
    const double here = game.Rate();
    const double there = GetIdleRewardPerSecond(second).ToDouble();
    game.boosts.ActivateGlobalBoost({.id = "a", .duration = 1000, .multiplier = 2});
    game.ComeBackAfter(1000);
    CHECK(game.popup.offer->gain.ToDouble() == doctest::Approx(2000 * (here + there)));
    game.world.Time().Skip(600);
    game.Home().UpdateLastGameTime();
    game.ComeBackAfter(100);
    const double owed = (2000 + 100) * here + (2000 + 700) * there;
    CHECK(game.popup.offer->idleTime == doctest::Approx(1700)); // the longest of both
    CHECK(game.popup.offer->gain.ToDouble() == doctest::Approx(owed));

    // The game ends before the choice. The next one knows nothing of the boost, and offers the same.
    game.boosts.ClearAllBoosts();
    const std::string record = engine::ToJson(game.Home().Model());
    REQUIRE(engine::FromJson(record, game.Home().Model()));
    game.popup.offer.reset();
    game.ComeBackAfter(0);
    CHECK(game.popup.offer->gain.ToDouble() == doctest::Approx(owed));
    game.idle.ApplyIdleReward(IdleRewardSource::None, true);
    CHECK(game.Coins() == doctest::Approx(owed));
    CHECK_FALSE(second.Model().owedIdleReward);
}

TEST_CASE("Whoever has left one of his places alone for a while is welcomed there, however rich he is")
{
    Away game;
    core::GameInfo& second = game.AddHangar(core::HangarId::SecondHangar);
    game.owner.softCurrencyWallet.EarnSilent(Number(1e30), economy::CurrencyEarnSource::Hack);
    game.world.Time().Skip(241);
    game.Home().UpdateLastGameTime(); // he was here
    game.ComeBackAfter(0);
    REQUIRE(game.popup.offer);
    CHECK(game.popup.offer->idleTime == doctest::Approx(241));
    CHECK(game.popup.offer->isFromElsewhere);
    CHECK(game.popup.offer->gain.ToDouble() ==
          doctest::Approx(241 * GetIdleRewardPerSecond(second).ToDouble()));
    // Before he chooses, he leaves the game for a night.
    game.ComeBackAfter(8 * 3600);
    CHECK_FALSE(game.popup.offer->isFromElsewhere);
}

TEST_CASE("Whoever comes out of a season was never away")
{
    Away game;
    static constexpr core::HangarId season(core::HangarId::SeasonalPlanet, 0);
    economy::Context().seasonHangar = [] { return std::optional(season); };
    core::GameInfo& there = game.AddHangar(season);
    game.sessionModel.availableHangars.pop_back();
    game.world.Time().Skip(1000);
    there.UpdateLastGameTime();
    game.ComeBackAfter(0);
    REQUIRE(game.popup.offer);
    CHECK(game.popup.offer->isFromElsewhere);

    const engine::DateTime now = engine::UtcNow();
    game.world.Time().Skip(1e6);
    there.UpdateLastGameTime();
    game.world.Time().Simulate(now); // the clock was ahead
    game.ComeBackAfter(1000);
    CHECK_FALSE(game.popup.offer->isFromElsewhere);
}

TEST_CASE("An offer that waits while the player goes to the season is made again when he is back")
{
    Away game;
    static constexpr core::HangarId season(core::HangarId::SeasonalPlanet, 0);
    economy::Context().seasonHangar = [] { return std::optional(season); };
    game.ComeBackAfter(1000);
    const double owed = game.popup.offer->gain.ToDouble();
    game.idle.ShowIdleReward(season);
    CHECK_FALSE(game.popup.offer);
    CHECK(game.Coins() == 0);
    game.ComeBackAfter(0);
    REQUIRE(game.popup.offer);
    CHECK(game.popup.offer->gain.ToDouble() == doctest::Approx(owed));
    game.idle.ApplyIdleReward(IdleRewardSource::None, true);
    CHECK(game.Coins() == doctest::Approx(owed));
}

TEST_CASE("The paid choices multiply the offer, and a price that can't be paid leaves it waiting")
{
    Away game;
    const double plain = 1000 * game.Rate();

    game.ComeBackAfter(1000);
    game.idle.ApplyIdleReward(IdleRewardSource::HardCurrency, true);
    CHECK(game.Coins() == 0);
    CHECK_FALSE(game.Home().ClaimedIdleReward());
    game.owner.hardCurrencyWallet.Earn(30, economy::CurrencyEarnSource::Other);
    const int pig = game.owner.piggyBank.CurrentReward();
    game.idle.ApplyIdleReward(IdleRewardSource::HardCurrency, true);
    CHECK(game.Coins() == doctest::Approx(3 * plain));
    CHECK(game.owner.hardCurrencyWallet.Current() == 0);
    CHECK(game.owner.piggyBank.CurrentReward() - pig == 12); // its share of one spending

    // Bought bonuses of the time away add up with the choice, and the popup shows what will be paid.
    game.owner.inventory.Add(economy::ItemIds::PermanentOfflineBoost);
    game.popup.offer.reset();
    game.ComeBackAfter(1000);
    CHECK(game.popup.offer->gain.ToDouble() == doctest::Approx(2 * plain));
    CHECK(game.popup.offer->gain.ToDouble() * game.popup.offer->adMultiplier == doctest::Approx(5 * plain));
    bool told = false;
    game.idle.PrepareIdleRewardBoost([&] { told = true; });
    game.PassFrames(4);
    CHECK(told);
    CHECK(game.Coins() == doctest::Approx(8 * plain));
    CHECK(game.owner.adCurrencyWallet.Current() == 5);
}

TEST_CASE("Boosts raise the time away, also those that ended in it")
{
    Away game;
    game.boosts.ActivateGlobalBoost({.id = "a", .duration = 1800, .multiplier = 2});
    game.ComeBackAfter(3600);
    CHECK(game.popup.offer->gain.ToDouble() == doctest::Approx((1800 * 2 + 1800) * game.Rate()));
}

TEST_CASE("Nobody is paid for time that can't have been worked")
{
    Away game;
    SUBCASE("before the third launch the time is only noted")
    {
        game.sessionModel.totalRocketsLaunched = 2;
        game.ComeBackAfter(5000);
    }
    SUBCASE("a clock that was set back")
    {
        game.boosts.ActivateGlobalBoost({.id = "a", .duration = 1800, .multiplier = 2});
        game.ComeBackAfter(-5000);
    }
    SUBCASE("a hangar with a broken chain isn't owed the time later either")
    {
        game.Home().Elevator()->locked = true;
        game.ComeBackAfter(5000);
        CHECK(game.Home().ClaimedIdleReward());
        game.Home().Elevator()->locked = false;
        game.ComeBackAfter(0);
    }
    SUBCASE("a hangar that was bought and never entered")
    {
        game.Home().Model().lastGameTime = engine::DateTime::MinValue;
        game.ComeBackAfter(5000);
    }
    SUBCASE("a season that has ended")
    {
        game.world.Time().Skip(5000);
        game.idle.ShowIdleReward(core::HangarId(core::HangarId::SeasonalPlanet, 0));
    }
    CHECK_FALSE(game.popup.offer);
    CHECK(game.Coins() == 0);
}

TEST_CASE("Every hangar fills the goal of its own rocket")
{
    Away game;
    core::GameInfo& second = game.AddHangar(core::HangarId::SecondHangar);
    core::Rules().buildGoal = [](core::HangarId hangar, int) {
        return Number(hangar == core::HangarId::FirstHangar ? 1e30 : 1);
    };
    std::vector<core::HangarId> full;
    game.idle.OnIdleObjectiveAdvancement.Always([&](core::HangarId hangar) { full.push_back(hangar); });
    game.ComeBackAfter(200);
    CHECK(full == std::vector{core::HangarId::SecondHangar});
    CHECK(second.CurrentRocketBuildObjective()->current == Number(1));
    CHECK(second.hasAdvancedObjectiveIdle);
    CHECK(game.Home().CurrentRocketBuildObjective()->current.ToDouble() ==
          doctest::Approx(200 * game.Rate()));
}
