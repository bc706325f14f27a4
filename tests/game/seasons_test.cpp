#include "boosts/income_boost_manager.h"
#include "core/game_info.h"
#include "core/save/analytics_model.h"
#include "core/save/game_session_model.h"
#include "core/save/persistence.h"
#include "core/save/save_folder.h"
#include "economy/balance/balance_of.h"
#include "economy/items/catalog.h"
#include "economy/player/player.h"
#include "engine/net/reachability.h"
#include "engine/ui/inspect.h"
#include "expected_errors.h"
#include "game/running_game.h"
#include "production/crews/work_areas.h"
#include "production/hangar/hangar_manager.h"
#include "production/leaders/collection_center.h"
#include "production/leaders/leader.h"
#include "production/leaders/leader_manager.h"
#include "production/mission/mission.h"
#include "production/mission/place.h"
#include "progression/seasons/season_manager.h"
#include "progression/seasons/season_schedule.h"
#include "screens/research/research_ui.h"
#include "screens/season/season_pass_ui.h"
#include "screens/season/season_ui.h"
#include "screens/settings/settings_ui.h"
#include "screens/universe_map/universe_map.h"
#include "screens/upgrade/upgrade_ui.h"
#include "services/reminders/reminder.h"
#include "shop/exchange.h"
#include "shop/iap_manager.h"
#include "shop/local_store.h"
#include "ui/hud/persistent_ui.h"

#include <doctest/doctest.h>

#include <set>
#include <utility>

using core::HangarId;
using engine::DateTime;
using foundation::Number;
using progression::SeasonManager;

namespace {

const HangarId First{HangarId::SeasonalPlanet, 0};
const HangarId Second{HangarId::SeasonalPlanet, 1};

/// With a developer's options.
struct Game : RunningGame {
    using RunningGame::RunningGame;
    /// False when the game refuses.
    bool TryCommand(const std::string& line)
    {
        return engine::Application::Current().Commands().Answer(line).starts_with(R"({"ok":true)");
    }
};

int Owned(std::string_view item)
{
    const economy::ItemReference owned = economy::Player::Current().inventory.FindByItemId(item);
    return owned ? static_cast<int>(owned->remainingUses) : 0;
}

/// A player who has launched enough rockets, during the first season.
struct SeasonPlay {
    SeasonPlay()
    {
        game.Load();
        game.Command("option TotalRocketsLaunched 7");
    }

    static SeasonManager& Seasons() { return core::Get<SeasonManager>(); }
    static economy::Player& Player() { return economy::Player::Current(); }
    static economy::NumberWallet& Coins() { return Player().seasonSoftCurrencyWallet; }
    static HangarId Here() { return core::HangarSession::Current()->Info().HangarId(); }
    static production::Mission& Mission() { return core::Get<production::Mission>(); }
    void SetClock(const DateTime& to)
    {
        game.World().Time().Simulate(to);
        game.Command("advance 2");
    }
    /// What the player sees, and nothing else, is tapped away.
    void TakePrizes()
    {
        for (int i = 0; i < 100 && (game.TryCommand("tap ItemEarned/CloseButton") ||
                                    game.TryCommand("tap LootBoxOpening/TouchArea"));
             ++i) {
            game.Command("advance 1");
        }
    }
    std::string PassProduct() const { return Seasons().Season().seasonPassId; }

    SaveFolder folder;
    Game game{folder.path};
};

/// What the research page shows, or showed last.
HangarId Researched()
{
    return core::Get<ui::PersistentUI>().Find<ui::ResearchUI>()->Hangar();
}

const DateTime NextSeason{2026, 1, 22, 1, 0, 0};

} // namespace

TEST_CASE("a season from the map to the last flight, and the next one with the same save")
{
    SaveFolder folder;
    {
        Game game(folder.path);
        game.Load();
        SeasonManager& seasons = core::Get<SeasonManager>();
        game.Command("option TotalRocketsLaunched 6");
        CHECK(seasons.State() == progression::HangarState::Locked);
        game.Command("option TotalRocketsLaunched 7");
        game.Command("tap Footer/Map/Tab");
        game.Command("advance 1");
        game.Command("tap SeasonCard/Open");
        game.Command("advance 1");
        game.Command("tap SeasonUI/Enter");
        game.Command("advance 1");

        // The first crews can be hired, and each floor pays its free prize.
        REQUIRE(SeasonPlay::Here() == First);
        economy::Player& player = economy::Player::Current();
        CHECK(player.seasonSoftCurrencyWallet.Current() == Number(300));
        player.softCurrencyWallet.EarnSilent(Number(50), economy::CurrencyEarnSource::Other);
        const auto counted = [] { return engine::ui::TextOn(engine::ui::FindActive("Counters/Coins")); };
        CHECK(counted() == "300");
        game.Command("tap Footer/Map/Tab");
        game.Command("advance 1");
        CHECK(counted() == "350"); // his own, which places cost
        game.Command("tap Footer/Map/Return");
        game.Command("advance 1");
        CHECK(counted() == "300");
        const int cash = player.hardCurrencyWallet.Current();
        int stepsSaved = 0;
        core::Persistence::SetHelpers({.upload = [&](bool) { stepsSaved = seasons.StepsDone(First); }});
        for (production::BaseWorkArea* area : production::WorkAreasOf(SeasonPlay::Mission())) {
            area->Unlock();
        }
        core::Persistence::SetHelpers({});
        CHECK(stepsSaved == 1);
        CHECK(player.seasonSoftCurrencyWallet.Current() == Number::Zero);
        CHECK(player.hardCurrencyWallet.Current() == cash + 5);
        CHECK(seasons.StepsDone(First) == 1);
        game.Command("advance 60");
        CHECK(player.seasonSoftCurrencyWallet.Current() > Number::Zero);
        game.Command("tap ItemEarned/CloseButton"); // the floor's prize
        game.Command("advance 1");

        // The season's page leads there from home, and from there back to the crews.
        for (const HangarId place : {HangarId::FirstHangar, First}) {
            core::GameSession::Current()->ChangeGameContext(place);
            game.Command("tap Offers/SeasonBadge");
            game.Command("advance 1");
            game.Command("tap SeasonUI/Enter");
            game.Command("advance 1");
            CHECK(SeasonPlay::Here() == First);
        }
        player.seasonSoftCurrencyWallet.EarnSilent(Number(1000), economy::CurrencyEarnSource::Hack);
        REQUIRE(SeasonPlay::Mission().elevator->UpgradeFloor(1));
        CHECK(core::Persistence::GetAnalytics().workstationLevelSum == 0); // counts at home only

        // Once the last floor stands, the payload is for sale.
        game.Command("option BuildSeasonSteps 3");
        CHECK_FALSE(game.TryCommand("get PayloadUI"));
        game.Command("option BuildSeasonSteps 1");
        game.Command("get PayloadUI");

        game.Command("option FinishSeasonHangars 1");
        CHECK(SeasonPlay::Here() == Second);
        CHECK(core::GameSession::Current()->Model().totalRocketsLaunched == 7);
        game.Command("option BuildSeasonSteps 2");

        // The pass, bought half-way, pays for all that stands, and from now on at once.
        const int batteries = Owned("boost_income_local_07");
        const int beforePass = player.hardCurrencyWallet.Current();
        int chests = 0; // the payload's prize
        const auto opening = player.inventory.OnLootBoxConsumed.Subscribe(
            [&](const std::string& id) { chests += id == "shop_worker_chest_01"; });
        auto& store = core::Get<shop::LocalStore>();
        store.ask = [](const shop::Product&, const shop::LocalStore::Answer& answer) { answer(true); };
        core::Get<shop::IAPManager>().Buy(seasons.Season().seasonPassId, {.source = shop::IAPSource::Season});
        game.Command("advance 1");
        CHECK(seasons.HasPass());
        CHECK(Owned("boost_income_local_07") == batteries + 1);
        CHECK(player.hardCurrencyWallet.Current() >= beforePass + 10 + 15);
        CHECK(chests == 1);
        const int large = Owned("boost_income_local_08");
        game.Command("option BuildSeasonSteps 1");
        CHECK(Owned("boost_income_local_08") == large + 1);

        game.Command("option FinishSeasonHangars 2");
        game.Command("advance 1");
        CHECK(seasons.Season().isComplete);
        CHECK(seasons.Season().rocketsLaunched == 3);
        CHECK(SeasonPlay::Here() == HangarId::FirstHangar);
        CHECK(seasons.Season().nextSeasonStartTimeUtc == DateTime(2026, 1, 22));
        game.Command("get LastFlight");

        // Whoever has done it all is praised, and not called back.
        core::ApplicationSession::Current()->OnPause(true);
        engine::Files().Wait();
        std::set<services::ReminderKind> reminders;
        for (const services::Reminder& planned : services::ReadReminders()) {
            reminders.insert(planned.kind);
        }
        CHECK(reminders.contains(services::ReminderKind::SeasonCompleted));
        CHECK_FALSE(reminders.contains(services::ReminderKind::SeasonEndSoon));
    }
    // Weeks later
    Game game(folder.path);
    game.World().Time().Simulate(NextSeason.AddDays(-1));
    game.Load();
    SeasonManager& seasons = core::Get<SeasonManager>();
    game.Command("advance 1");
    // In the pause between two seasons, friends still compare what they reached in the last one.
    CHECK_FALSE(seasons.IsOpen());
    CHECK(seasons.Standing().seasonId.starts_with("frost"));
    CHECK(seasons.Standing().workAreaLevels > 0);
    game.World().Time().Simulate(NextSeason);
    game.Command("advance 2");
    CHECK(seasons.Standing().seasonId.starts_with("grove"));
    REQUIRE(seasons.IsOpen());
    CHECK(seasons.Season().bundleId == "grove");
    CHECK_FALSE(seasons.HasPass());
    CHECK(seasons.Season().rocketsLaunched == 0);
    REQUIRE(seasons.History().size() == 1);
    CHECK(seasons.History().front().rocketsLaunched == 3);
    CHECK(seasons.History().front().hasSeasonPass);
    game.Command("option EnterSeason");
    CHECK(SeasonPlay::Here() == First);
    CHECK(SeasonPlay::Mission().engineers.size() == 4);
    CHECK(seasons.StepsDone(First) == 0);
    CHECK(SeasonPlay::Coins().Current() == Number(300));
}

TEST_CASE("a season goes on when the game starts without a connection")
{
    const SaveFolder folder;
    {
        Game game(folder.path);
        game.Load();
        game.Command("option TotalRocketsLaunched 7");
        game.Command("option EnterSeason");
    }
    RunningGame game(folder.path, "http://127.0.0.1:9");
    game.Load();
    CHECK(SeasonPlay::Seasons().IsOpen());
    CHECK(core::Persistence::GetSeasonEvent().current->HasJoinedSeason());
}

TEST_CASE("a season ends whatever the player is doing, and leaves nothing behind")
{
    SeasonPlay play;
    auto& leaders = core::Get<production::SuperWorkerManager>();
    play.game.Command("option EnterSeason");
    play.game.Command("option BuildSeasonSteps 2");
    SeasonPlay::Player().inventory.Add("super_worker_01");
    leaders.ChangeHangar("super_worker_01", First);
    CHECK(leaders.GetSuperWorker("super_worker_01")->CurrentHangar() == First);
    int rockets = 0;

    SUBCASE("he builds") {}
    SUBCASE("he looks at its prizes on the map")
    {
        play.TakePrizes();
        play.game.Command("tap Footer/Map/Tab");
        play.game.Command("option ShowSeason");
        play.game.Command("advance 1");
    }
    SUBCASE("he researches")
    {
        play.TakePrizes();
        play.game.Command("tap Footer/Research/Tab");
        play.game.Command("advance 1");
        CHECK(Researched() == First);
    }
    SUBCASE("he looks for a leader")
    {
        play.TakePrizes();
        play.game.Command("tap Footer/Leaders/Tab");
        play.game.Command("advance 1");
        CHECK(core::Get<production::CollectionCenter>().SelectedHangar() == First);
    }
    SUBCASE("he trains a crew, and has to answer a question first")
    {
        play.TakePrizes();
        play.game.Command("tap WorkAreaUI/Unlocked");
        play.game.Command("advance 1");
        core::Get<ui::PersistentUI>().Find<ui::SettingsUI>()->Open();
        core::Get<ui::PersistentUI>().Find<ui::SettingsUI>()->SetCanClose(false);
    }
    SUBCASE("its rocket is in the air")
    {
        play.game.Command("option BuildSeasonSteps 4");
        play.TakePrizes();
        core::Get<production::ObjectiveManager>().CompleteLaunch();
        play.game.Command("advance 3");
        rockets = 1;
    }
    SUBCASE("the rocket's end is on the screen")
    {
        play.game.Command("option BuildSeasonSteps 4");
        play.TakePrizes();
        core::Get<production::ObjectiveManager>().CompleteLaunch();
        for (int i = 0; i < 200 && !play.game.TryCommand("get SeasonEndGame"); ++i) {
            play.game.Command("advance 1");
        }
        play.game.Command("get SeasonEndGame");
        rockets = 1;
    }
    play.SetClock(NextSeason);
    play.TakePrizes();

    CHECK(SeasonPlay::Here() == HangarId::FirstHangar);
    CHECK_FALSE(Researched().IsSeasonal());
    CHECK_FALSE(core::Get<production::CollectionCenter>().SelectedHangar().IsSeasonal());
    CHECK_FALSE(core::Get<ui::PersistentUI>().Find<ui::UpgradeUI>()->IsOpen());
    CHECK(SeasonPlay::Seasons().Season().bundleId == "grove");
    CHECK(SeasonPlay::Seasons().History().size() == 1);
    CHECK(SeasonPlay::Seasons().History().front().rocketsLaunched == rockets);
    CHECK(SeasonPlay::Coins().Current() == Number::Zero);
    CHECK(leaders.GetSuperWorker("super_worker_01")->CurrentHangar() == HangarId::Invalid);
    CHECK(SeasonPlay::Seasons().StepsDone(First) == 0);
    // He is told as soon as nothing else asks him.
    auto& question = *core::Get<ui::PersistentUI>().Find<ui::SettingsUI>();
    question.SetCanClose(true);
    question.Close();
    play.game.Command("advance 1");
    play.game.Command("get ConfirmationPopup/Title");

    play.game.Command("option EnterSeason");
    play.game.Command("advance 5");
    CHECK(SeasonPlay::Here() == First);
    CHECK(SeasonPlay::Mission().engineers.size() == 4);
    CHECK(&economy::BalanceOf(First) == SeasonPlay::Mission().balance);
    CHECK(SeasonPlay::Mission().info->SuperWorker().IsDefault());
    CHECK(production::Place::Of(First).row == "grove_1");
}

TEST_CASE("when a season ends, nobody is hired any more where its leader had to go")
{
    SeasonPlay play;
    play.game.Command("option EnterSeason");
    play.game.Command("option OpenAllFloors");
    SeasonPlay::Player().inventory.Add("super_worker_01");
    core::Get<production::SuperWorkerManager>().ChangeHangar("super_worker_01", First);
    int hired = 0;
    std::vector<engine::Subscription> following;
    for (production::BaseWorkArea* area : production::WorkAreasOf(SeasonPlay::Mission())) {
        following.push_back(area->OnWorkerCreated.Subscribe([&](const auto&) { ++hired; }));
    }
    play.SetClock(NextSeason);
    CHECK(SeasonPlay::Here() == HangarId::FirstHangar);
    CHECK(hired == 0);
}

TEST_CASE_FIXTURE(SeasonPlay, "whoever buys the pass after the last flight gets what it would have brought")
{
    game.Command("option EnterSeason");
    auto& leaders = core::Get<production::SuperWorkerManager>();
    Player().inventory.Add("super_worker_01");
    leaders.ChangeHangar("super_worker_01", First);
    game.Command("option FinishSeasonHangars 1");
    CHECK(leaders.GetSuperWorker("super_worker_01")->CurrentHangar() == HangarId::Invalid);

    game.Command("option FinishSeasonHangars 2");
    REQUIRE(Seasons().Season().isComplete);
    Seasons().UnlockPass();
    CHECK(Owned("boost_income_local_10") == 1); // from the last hangar's track
}

TEST_CASE("a payment for the pass is never lost and never given twice")
{
    SeasonPlay play;
    auto& store = core::Get<shop::LocalStore>();
    shop::LocalStore::Answer pay;
    store.ask = [&](const shop::Product&, shop::LocalStore::Answer answer) { pay = std::move(answer); };
    auto& iap = core::Get<shop::IAPManager>();
    const auto buy = [&] { iap.Buy(play.PassProduct(), {.source = shop::IAPSource::Season}); };
    buy();
    const char* const unwanted = "no season is open that lacks its pass";
    SUBCASE("the season ends first: it brings the next one's")
    {
        play.SetClock(NextSeason);
        pay(true);
        play.game.Command("advance 1");
        CHECK(SeasonPlay::Seasons().HasPass());
        play.game.Command("advance 1"); // the save is on disk by now
        CHECK(store.Unconfirmed().empty());
    }
    SUBCASE("between two seasons it waits")
    {
        const ExpectedErrors errors{unwanted};
        play.SetClock(DateTime(2026, 1, 21));
        pay(true);
        play.game.Command("advance 1");
        CHECK_FALSE(SeasonPlay::Seasons().HasPass());
        CHECK(store.Unconfirmed().size() == 1);
    }
    SUBCASE("a second one waits for the next season")
    {
        const ExpectedErrors errors{unwanted};
        pay(true);
        play.game.Command("advance 1");
        buy();
        const int cash = SeasonPlay::Player().hardCurrencyWallet.Current();
        pay(true);
        play.game.Command("advance 1");
        CHECK(SeasonPlay::Player().hardCurrencyWallet.Current() == cash);
        CHECK(store.Unconfirmed().size() == 1);
    }
}

TEST_CASE("the pass and the shop pay the season's coins, also between two rockets, when nobody works yet")
{
    const SaveFolder folder;
    std::optional<Game> game(std::in_place, folder.path);
    game->Load();
    game->Command("option TotalRocketsLaunched 7");
    game->Command("option EnterSeason");
    game->Command("option OpenAllFloors");
    game->Command("option LevelUpEverything 50");
    const Number hour = economy::Currency(3600, core::CurrencyType::SeasonSoft).AsAbsolute().value;
    game->Command("option FinishSeasonHangars 1");
    SUBCASE("at once") {}
    SUBCASE("after a restart")
    {
        game.reset();
        game.emplace(folder.path);
        game->Load();
        game->Command("option EnterSeason");
    }
    REQUIRE(SeasonPlay::Here() == Second);
    for (const shop::CurrencyExchange& exchange : shop::CurrencyExchanges()) {
        if (exchange.Seconds() > 0) {
            CHECK(exchange.Payout().type == core::CurrencyType::SeasonSoft);
            CHECK(exchange.Payout().value >= hour * (exchange.Seconds() / 3600.0 * 0.99));
        }
    }
    const Number before = SeasonPlay::Coins().Current();
    game->Command("option UnlockSeasonPass");
    CHECK(SeasonPlay::Coins().Current() > before + hour * 0.99);
}

TEST_CASE("Only a pass is sold as the pass, whatever the schedule names")
{
    SeasonPlay play;
    std::string asked;
    core::Get<shop::LocalStore>().ask = [&](const shop::Product& product, const auto&) {
        asked = product.id;
    };
    core::Persistence::GetSeasonEvent().current->seasonPassId =
        "com.quorvane.cobaltline.hardcurrency.package1";
    core::Get<ui::PersistentUI>().Find<ui::SeasonPassUI>()->Open();
    play.game.Command("advance 1");
    play.game.Command("tap SeasonPass/Buy");
    CHECK(asked == shop::ProductIds::SeasonPass);
}

TEST_CASE("a clock that is wrong for a while takes nothing from a season")
{
    SeasonPlay play;
    auto& leaders = core::Get<production::SuperWorkerManager>();
    play.game.Command("option EnterSeason");
    play.game.Command("option UnlockSeasonPass");
    play.game.Command("option BuildSeasonSteps 2");
    SeasonPlay::Player().inventory.Add("super_worker_01");
    leaders.ChangeHangar("super_worker_01", First);
    play.TakePrizes();
    core::GameSession::Current()->ChangeGameContext(HangarId::FirstHangar);
    const std::string id = SeasonPlay::Seasons().Season().seasonId;
    const Number coins = SeasonPlay::Coins().Current();
    REQUIRE(coins > Number::Zero);

    for (const DateTime& wrong :
         {DateTime(2026, 1, 21), NextSeason, DateTime(2027, 1, 20), DateTime(2025, 6, 1, 12, 0, 0)}) {
        CAPTURE(wrong.Year());
        play.SetClock(wrong);
        play.SetClock(DateTime(2026, 1, 5, 12, 5, 0));
        SeasonManager& seasons = SeasonPlay::Seasons();
        REQUIRE(seasons.IsOpen());
        CHECK(seasons.Season().seasonId == id);
        CHECK(seasons.HasPass());
        CHECK(seasons.StepsDone(First) == 2);
        CHECK(SeasonPlay::Coins().Current() == coins);
        CHECK(leaders.GetSuperWorker("super_worker_01")->CurrentHangar() == First);
        CHECK(seasons.History().empty());
    }
}

TEST_CASE("a game that starts with a wrong clock takes nothing from a season either")
{
    const SaveFolder folder;
    std::string id;
    Number coins;
    {
        Game game(folder.path);
        game.Load();
        game.Command("option TotalRocketsLaunched 7");
        game.Command("option EnterSeason");
        game.Command("option UnlockSeasonPass");
        game.Command("option BuildSeasonSteps 2");
        SeasonPlay::Player().inventory.Add("super_worker_01");
        core::Get<production::SuperWorkerManager>().ChangeHangar("super_worker_01", First);
        id = SeasonPlay::Seasons().Season().seasonId;
        coins = SeasonPlay::Coins().Current();
    }
    for (const bool isPutRightInTheGame : {false, true}) {
        for (const DateTime& wrong :
             {DateTime(2026, 1, 21), NextSeason, DateTime(2027, 1, 20), DateTime(2025, 6, 1, 12, 0, 0)}) {
            CAPTURE(wrong.Year());
            CAPTURE(isPutRightInTheGame);
            std::optional<Game> game(std::in_place, folder.path);
            game->World().Time().Simulate(wrong);
            game->Load();
            game->Command("advance 2");
            if (isPutRightInTheGame) {
                game->World().Time().Simulate(DateTime(2026, 1, 5, 12, 5, 0));
            } else {
                game.reset();
                game.emplace(folder.path);
                game->Load();
            }
            game->Command("advance 2");
            SeasonManager& seasons = SeasonPlay::Seasons();
            REQUIRE(seasons.IsOpen());
            CHECK(seasons.Season().seasonId == id);
            CHECK(seasons.HasPass());
            CHECK(seasons.StepsDone(First) == 2);
            CHECK(SeasonPlay::Coins().Current() >= coins);
            auto& leaders = core::Get<production::SuperWorkerManager>();
            CHECK(leaders.GetSuperWorker("super_worker_01")->CurrentHangar() == First);
            CHECK(core::GameSession::Current()->Hangar(First)->Model().superWorkerId == "super_worker_01");
            CHECK(seasons.History().empty());
        }
    }
}

TEST_CASE(
    "who plays other seasons while his clock is ahead finds each as he left it, and is never paid twice")
{
    SeasonPlay play;
    SeasonManager& seasons = SeasonPlay::Seasons();
    play.game.Command("option EnterSeason");
    play.game.Command("option UnlockSeasonPass");
    play.game.Command("option BuildSeasonSteps 2");
    const Number coins = SeasonPlay::Coins().Current();
    const std::string first = seasons.Season().seasonId;
    for (const DateTime& ahead : {NextSeason, DateTime(2027, 1, 20)}) {
        play.SetClock(ahead);
        // What a wheel still paid for the old one doesn't count in the new one.
        SeasonPlay::Coins().EarnSilent(Number(1e20), economy::CurrencyEarnSource::Roulette);
        play.game.Command("option EnterSeason");
        CHECK(SeasonPlay::Coins().Current() == Number(300));
        CHECK_FALSE(seasons.HasPass());
        play.game.Command("option BuildSeasonSteps 1");
    }
    play.SetClock(DateTime(2026, 1, 6));
    CHECK(seasons.Season().seasonId == first);
    CHECK(seasons.HasPass());
    CHECK(seasons.StepsDone(First) == 2);
    play.game.Command("option EnterSeason");
    CHECK(SeasonPlay::Coins().Current() == coins);

    play.SetClock(NextSeason);
    CHECK(seasons.Season().seasonId != first);
    CHECK(seasons.StepsDone(First) == 1);
}

TEST_CASE("a pass that was bought while the clock was ahead waits for its season")
{
    SeasonPlay play;
    play.SetClock(NextSeason);
    play.game.Command("option UnlockSeasonPass");
    play.SetClock(DateTime(2026, 1, 6));
    play.game.Command("option EnterSeason");
    CHECK_FALSE(SeasonPlay::Seasons().HasPass());
    play.SetClock(NextSeason);
    CHECK(SeasonPlay::Seasons().HasPass());
}

TEST_CASE("a season goes on to its own end though the schedule has changed, and the next one is new")
{
    SeasonPlay play;
    SeasonManager& seasons = SeasonPlay::Seasons();
    core::SeasonEventModel& saved = core::Persistence::GetSeasonEvent();
    play.game.Command("option EnterSeason");
    play.game.Command("option UnlockSeasonPass");
    const DateTime end(2026, 1, 10);
    saved.current->seasonId = "frost_22";
    saved.current->endTimeUtc = end;
    // It had the number that is next now.
    saved.history.emplace_back().seasonId = "frost_0";
    saved.history.back().seasonJoinDate = DateTime(2025, 10, 2);

    play.SetClock(DateTime(2027, 1, 20));
    play.SetClock(DateTime(2026, 1, 6));
    CHECK(seasons.Season().seasonId == "frost_22");
    CHECK(seasons.HasPass());
    seasons.source(progression::WhichSeason::Next, [end](const auto& next) {
        CHECK(next.value().seasonId == "frost_0");
        CHECK(next.value().startTimeUtc == end);
    });
    play.SetClock(end);
    REQUIRE(seasons.IsOpen());
    CHECK(seasons.Season().seasonId == "frost_0");
    CHECK_FALSE(seasons.HasPass());
    CHECK(seasons.History().size() == 2);
}

TEST_CASE("whoever has done all is promised the season that begins next for him, also by a new schedule")
{
    const DateTime end(2026, 1, 16); // of his own; the new schedule's first one ends later
    for (const auto& [id, next] : {std::pair("frost_22", end), std::pair("frost_0", DateTime(2026, 1, 22))}) {
        CAPTURE(id);
        SeasonPlay play;
        play.game.Command("option EnterSeason");
        core::CurrentSeasonEventModel& season = *core::Persistence::GetSeasonEvent().current;
        season.seasonId = id;
        season.endTimeUtc = end;
        play.game.Command("option FinishSeasonHangars 3");
        CHECK(season.nextSeasonStartTimeUtc == next);
    }
}

TEST_CASE("who comes back when a new schedule repeats the number of his last season begins anew")
{
    SeasonPlay play;
    SeasonManager& seasons = SeasonPlay::Seasons();
    play.game.Command("option EnterSeason");
    play.game.Command("option UnlockSeasonPass");
    core::CurrentSeasonEventModel& last = *core::Persistence::GetSeasonEvent().current;
    SUBCASE("it ended as the new one began")
    {
        last.endTimeUtc = last.startTimeUtc;
    }
    SUBCASE("it went on into the new one's time")
    {
        last.endTimeUtc = last.startTimeUtc.AddDays(2);
    }
    last.startTimeUtc = DateTime(2025, 10, 1);
    last.seasonJoinDate = DateTime(2025, 10, 2);
    seasons.FollowSchedule();
    REQUIRE(seasons.IsOpen());
    CHECK_FALSE(seasons.HasPass());
    CHECK(seasons.History().size() == 1);
}

TEST_CASE("a pass is there again when a clock that was ahead is right, though the next season has its number")
{
    SeasonPlay play;
    play.game.Command("option EnterSeason");
    play.game.Command("option UnlockSeasonPass");
    core::CurrentSeasonEventModel& own = *core::Persistence::GetSeasonEvent().current;
    own.seasonId = "grove_1";
    own.endTimeUtc = DateTime(2026, 1, 22); // when the new schedule's begins
    for (const bool hasPass : {false, true}) {
        play.game.World().Time().Simulate(DateTime(2026, 1, hasPass ? 12 : 23));
        play.game.Command("away 1");
        CHECK(SeasonPlay::Seasons().HasPass() == hasPass);
    }
}

TEST_CASE("a season opens at its start though an answer gets lost and the server's clock is behind")
{
    SeasonPlay play;
    SeasonManager& seasons = SeasonPlay::Seasons();
    const DateTime start(2026, 2, 1);
    bool isReached = true;
    seasons.source = [&](auto, const progression::SeasonAnswer& answer) {
        if (isReached) {
            answer(core::SeasonEventInfo{.seasonId = "new",
                                         .bundleId = "frost",
                                         .active = start <= engine::UtcNow().AddSeconds(-5),
                                         .startTimeUtc = start,
                                         .endTimeUtc = start.AddDays(14)});
        }
    };
    seasons.FollowSchedule();
    play.SetClock(start.AddSeconds(-5));
    CHECK_FALSE(seasons.IsOpen());
    SUBCASE("behind") {}
    SUBCASE("lost")
    {
        isReached = false;
        play.game.Command("advance 8");
        isReached = true;
    }
    play.game.Command("advance 45");
    CHECK(seasons.IsOpen());
}

TEST_CASE("a season that this version doesn't have, or that isn't for it, stays closed")
{
    const ExpectedErrors errors{"is no season's name"};
    SeasonPlay play;
    SeasonManager& seasons = SeasonPlay::Seasons();
    play.game.Command("option EnterSeason");
    const std::string first = seasons.Season().seasonId;
    // Nobody knows: it goes on.
    seasons.source = [](auto, const progression::SeasonAnswer& answer) { answer(std::nullopt); };
    play.SetClock(DateTime(2026, 3, 1));
    CHECK(seasons.Season().seasonId == first);

    core::SeasonEventInfo info{.seasonId = "new",
                               .bundleId = "../frost",
                               .active = true,
                               .startTimeUtc = DateTime(2026, 2, 28),
                               .endTimeUtc = DateTime(2026, 3, 20)};
    seasons.source = [&](auto, const progression::SeasonAnswer& answer) { answer(info); };
    seasons.FollowSchedule();
    CHECK(seasons.Season().seasonId == "new");
    CHECK_FALSE(seasons.IsOpen());
    core::GameSession::Current()->ChangeGameContext(First);
    CHECK(SeasonPlay::Here() == HangarId::FirstHangar);
    // It opens as soon as it can.
    info.bundleId = "frost";
    seasons.FollowSchedule();
    core::GameSession::Current()->ChangeGameContext(First);
    CHECK(SeasonPlay::Here() == First);
}

TEST_CASE("a hangar that the season doesn't have becomes its first")
{
    for (const HangarId odd : {HangarId(0, 0), HangarId(7, 1), HangarId(HangarId::SeasonalPlanet, 9)}) {
        CAPTURE(odd.ToString());
        const SaveFolder folder;
        {
            Game game(folder.path);
            game.Load();
            game.Command("option TotalRocketsLaunched 7");
            game.Command("option EnterSeason");
            core::Persistence::GetSeasonEvent().current->currentHangar = odd;
        }
        Game game(folder.path);
        game.Load();
        game.Command("option EnterSeason");
        CHECK(SeasonPlay::Here() == First);
    }
}

TEST_CASE("the first crews can always be hired, whatever the player has bought before")
{
    SeasonPlay play;
    play.game.Command("option EnterSeason");
    production::BaseWorkArea& first = *SeasonPlay::Mission().deliverer;
    REQUIRE(first.Unlock());
    CHECK(SeasonPlay::Coins().Current() == Number(200)); // what the other two cost
    SUBCASE("he has trained it")
    {
        REQUIRE(first.UpgradeFloor(first.MaxUpgradeAmount()));
        CHECK(first.Level() > 2);
    }
    SUBCASE("with the pass's coins he has researched")
    {
        const auto& researches = production::Hangar::Current().researches;
        const Number price = researches->Researches().front().Price().value;
        SeasonPlay::Coins().EarnSilent(price - Number(150), economy::CurrencyEarnSource::SeasonEvent);
        REQUIRE(researches->Upgrade(researches->Researches().front().Id()));
    }
    SUBCASE("a save comes back with less")
    {
        SeasonPlay::Coins().Spend(Number(150));
        for (const HangarId place : {HangarId::FirstHangar, First}) {
            core::GameSession::Current()->ChangeGameContext(place);
        }
    }
    CHECK(SeasonPlay::Coins().Current() < Number(100));
    CHECK(SeasonPlay::Mission().elevator->Unlock());
    CHECK(SeasonPlay::Mission().engineers.front()->Unlock());
    CHECK(SeasonPlay::Coins().Current() < Number::One); // from now on they earn it
}

TEST_CASE("after a restart the batteries count for the season's crews too")
{
    const SaveFolder folder;
    DateTime left;
    {
        Game game(folder.path);
        game.Load();
        game.Command("option TotalRocketsLaunched 7");
        game.Command("option EnterSeason");
        core::Get<boosts::IncomeBoostManager>().ActivateGlobalBoost(
            {.id = "battery", .duration = 3600, .multiplier = 3});
        left = engine::UtcNow();
    }
    Game game(folder.path);
    game.World().Time().Simulate(left.AddSeconds(7200));
    game.Load();
    const double boosted =
        core::Get<boosts::IncomeBoostManager>().GetBoostedSeconds(left, left.AddSeconds(7200));
    CHECK(boosted == doctest::Approx(3 * 3600 + 3600).epsilon(0.01));
}

TEST_CASE("who comes back to the map is welcomed, also when the season that he came from has no crews yet")
{
    SeasonPlay play;
    play.game.Command("option OpenAllFloors");
    play.game.Command("option EnterSeason");
    play.game.Command("advance 1");
    play.game.Command("tap Map");
    play.game.Command("advance 1");
    play.game.Command("away 200000");
    play.game.Command("advance 2");
    CHECK(engine::ui::TextOn(engine::ui::FindActive("idle_reward/Title")) == "Welcome back!");
}

TEST_CASE("who has been away or at the season for a while is welcomed at home, and only once")
{
    SeasonPlay play;
    play.game.Command("option OpenAllFloors");
    const auto playSeason = [&play](const char* absence, const char* stay) {
        play.game.Command("option EnterSeason");
        play.game.Command(absence);
        play.game.Command(stay);
        core::GameSession::Current()->ChangeGameContext(HangarId::FirstHangar);
        play.game.Command("advance 1");
    };
    for (const auto& [absence, stay] : {std::pair{"away 28800", "advance 10"}, {"away 10", "advance 240"}}) {
        playSeason(absence, stay);
        play.game.Command("tap idle_reward/Collect");
        play.game.Command("advance 1");
    }
    playSeason("away 10", "advance 200");
    CHECK_FALSE(play.game.TryCommand("get idle_reward/Collect"));

    playSeason("option MoveClock 100", "advance 10");
    play.game.Command("option MoveClock -100");
    play.game.Command("away 28800");
    play.game.Command("advance 1");
    play.game.Command("tap idle_reward/Collect");

    play.game.Command("option EnterSeason");
    play.game.Command("away 3000000"); // the season has ended, and he is home at once
    play.game.Command("advance 1");
    play.game.Command("back"); // he has to choose
    play.game.Command("tap idle_reward/Collect");
}

TEST_CASE("who opens the map out of a season has the coins of all places there, and sees them grow")
{
    SeasonPlay play;
    play.game.Command("option OpenAllFloors");
    play.game.Command("option EnterSeason");
    play.game.Command("advance 200");
    const auto& coins = SeasonPlay::Player().softCurrencyWallet;
    const foundation::Number before = coins.Current();
    core::Get<ui::UniverseMap>().Open();
    const foundation::Number opened = coins.Current();
    CHECK(opened > before);
    play.game.Command("advance 10");
    CHECK(coins.Current() > opened);
    CHECK((coins.Current() - opened).ToDouble() ==
          doctest::Approx((opened - before).ToDouble() / 20).epsilon(0.1));
}

TEST_CASE("a season's windows go with it, whatever lies over them, and sell nothing more")
{
    SeasonPlay play;
    auto& hud = core::Get<ui::PersistentUI>();
    play.game.Command("option ShowSeason");
    auto& pass = *hud.Find<ui::SeasonPassUI>();
    pass.Open();
    auto& question = *hud.Find<ui::SettingsUI>();
    question.Open();
    question.SetCanClose(false);
    play.SetClock(DateTime(2026, 1, 21, 12, 0, 0));
    CHECK(question.IsOpen());
    CHECK_FALSE(pass.IsOpen());
    CHECK_FALSE(hud.Find<ui::SeasonUI>()->IsOpen());

    int asked = 0;
    core::Get<shop::LocalStore>().ask = [&](const auto&, const auto&) { ++asked; };
    pass.Owner().Child("Buy")->Get<engine::ui::Button>()->OnClick();
    CHECK(asked == 0);
}

TEST_CASE("the season's pass is for sale again as soon as the connection is back")
{
    SeasonPlay play;
    const auto& pass = *core::Get<ui::PersistentUI>().Find<ui::SeasonPassUI>();
    play.game.Command("option ShowSeason");
    play.game.Command("advance 1");
    play.game.Command("tap SeasonUI/Pass");
    for (const bool isOnline : {false, true}) {
        engine::PretendReachability(isOnline);
        play.game.Command("advance 2");
        CHECK(pass.Owner().Child("Buy")->Get<engine::ui::Button>()->IsInteractable() == isOnline);
    }
}

TEST_CASE("the leaders' page shows everybody, also who works in a season that is closed as the game starts")
{
    const SaveFolder folder;
    {
        Game game(folder.path);
        game.Load();
        game.Command("option TotalRocketsLaunched 7");
        game.Command("option EnterSeason");
        economy::Player::Current().inventory.Add("super_worker_01");
        core::Get<production::SuperWorkerManager>().ChangeHangar("super_worker_01", First);
    }
    Game game(folder.path);
    game.World().Time().Simulate(DateTime(2025, 6, 1));
    game.Load();
    CHECK_FALSE(SeasonPlay::Seasons().IsOpen());
    game.Command("tap Footer/Leaders/Tab");
    game.Command("advance 1");
    for (const production::SuperWorkerView& leader : core::Get<production::CollectionCenter>().AllWorkers()) {
        game.Command("get " + leader.Id() + "/Level");
    }
    CHECK(engine::ui::TextOn(engine::ui::FindActive("super_worker_01/Hangar")) == "Season station");
}

TEST_CASE("who goes from the season's page to the shop finds a way out of it")
{
    SeasonPlay play;
    for (const char* step : {"option ShowSeason", "tap Counters/Cash", "tap Footer/Shop/Return"}) {
        play.game.Command(step);
        play.game.Command("advance 1");
    }
    CHECK_FALSE(core::Get<ui::PersistentUI>().Find<ui::SeasonUI>()->IsOpen());
}

TEST_CASE("every season that ships is whole")
{
    std::set<std::string> shipped;
    const auto source = progression::ShippedSeasons();
    SaveFolder folder;
    Game game(folder.path);
    for (int day = 0; day < 64; day += 16) {
        game.World().Time().Simulate(DateTime(2026, 1, 2).AddDays(day));
        source(progression::WhichSeason::Now, [&](const auto& info) {
            CHECK(info->active);
            shipped.insert(info->bundleId);
        });
    }
    CHECK(shipped.size() == 2);
    const auto exists = [](const std::string& asset) {
        return std::filesystem::exists(engine::AssetPath(asset));
    };
    for (const std::string& name : shipped) {
        CAPTURE(name);
        const progression::SeasonContent content(name);
        economy::Context().seasonAssets = [&] { return &content.Tables(); };
        economy::Context().seasonLook = [&] { return &content.Look(); };
        economy::DropSeason();
        for (const economy::HangarBalance& hangar : economy::SeasonBalance().GetAllHangarsBalance()) {
            CAPTURE(hangar.hangarId.ToString());
            const progression::SeasonTrack* track = content.Track(hangar.hangarId);
            REQUIRE(track);
            const auto steps = static_cast<std::size_t>(SeasonManager::Steps(hangar.hangarId));
            CHECK(track->freeTier.size() == steps);
            CHECK(track->passTier.size() == steps);
            std::vector<core::GenericRewardModel> prizes(track->freeTier);
            prizes.insert(prizes.end(), track->passTier.begin(), track->passTier.end());
            for (const core::GenericRewardModel& prize : prizes) {
                CHECK((prize.currency.amount > 0 ||
                       economy::CatalogDatabase::Instance().FindItem(prize.item.itemId) ||
                       economy::CatalogDatabase::Instance().FindDropTable(prize.dropTable.tableId)));
            }
            CHECK(exists("pictures/payload/" + track->payload + ".png"));
            CHECK(exists("pictures/seasons/" + track->payload + ".png"));
            CHECK(production::Place::Of(hangar.hangarId).row.starts_with(name));
            CHECK(hangar.LocalizedHangarName() != hangar.hangarName);
            // Each floor is dearer than the one below, and the payload dearest.
            for (int floor = 2; floor < static_cast<int>(steps); ++floor) {
                const auto price = [&](int of) {
                    return economy::SeasonBalance().GetGameBalance(hangar.hangarId, of).floorCost;
                };
                CHECK(price(floor) > price(floor - 1));
            }
        }
        CHECK(content.StoreFrontPrizes().size() >= 3);
        CHECK(exists("models/" + name + "_station_planet.glb"));
        CHECK(exists("models/" + name + "_station_idle.glb"));
    }
}
