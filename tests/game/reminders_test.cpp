#include "boosts/production_rate.h"
#include "boosts/rocket_reminder.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/save/hangar_models.h"
#include "core/save/persistence.h"
#include "core/save/save_folder.h"
#include "core/save/season_models.h"
#include "economy/player/player.h"
#include "foundation/settings/game_settings.h"
#include "game/open_hangars.h"
#include "game/running_game.h"
#include "production/mission/mission.h"
#include "production/mission/mission_end.h"
#include "production/rocket/payload.h"
#include "services/reminders/reminder_manager.h"
#include "shop/battery_shop.h"
#include "ui/framework/closeable_ui_manager.h"

#include <doctest/doctest.h>

#include <algorithm>

using foundation::Number;

TEST_CASE("Whoever leaves hears of his rocket once neither goods nor coins are missing, if he wants to")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    core::GameInfo& hangar = core::HangarSession::Current()->Info();
    hangar.Deliverer()->locked = hangar.Elevator()->locked = hangar.Floors()[0]->locked = false;
    core::RocketBuildObjective& rocket = *hangar.CurrentRocketBuildObjective();
    economy::NumberWallet& coins = economy::Player::Current().softCurrencyWallet;
    const double income = boosts::GetIdleRewardPerSecond(hangar).ToDouble();
    const auto seconds = [] { return boosts::RemindOfRocket()->delay.TotalSeconds(); };

    coins.Spend(coins.Current());
    rocket.current = rocket.goal;
    const Number price = core::Get<production::Mission>().payload->Cost();
    CHECK(seconds() == doctest::Approx(price.ToDouble() / income));
    coins.EarnSilent(price, economy::CurrencyEarnSource::Tutorial);
    CHECK(seconds() == 0);
    rocket.current = Number::Zero;
    CHECK(seconds() == doctest::Approx(rocket.goal.ToDouble() / income));
    OpenAllHangars(); // nobody works there yet
    CHECK(boosts::RemindOfRocket()->place == core::HangarId::FirstHangar);
    core::GameSession::Current()->ChangeGameContext(core::HangarId::SecondHangar);
    game.Command("option OpenAllFloors");
    CHECK(boosts::RemindOfRocket()->place == core::HangarId::SecondHangar);
    game.Command("option SkipCurrentObjective");
    game.Command("option SkipCurrentObjective"); // it stands ready
    CHECK(boosts::RemindOfRocket()->place == core::HangarId::FirstHangar);
    rocket.goal = Number(income * 8 * 86400); // nobody works alone for more than a week
    CHECK_FALSE(boosts::RemindOfRocket());

    for (const bool isWanted : {true, false}) {
        core::Get<foundation::GameSettings>().ToggleNotification(isWanted);
        core::ApplicationSession::Current()->OnPause(true);
        engine::Files().Wait();
        CHECK(services::ReadReminders().empty() != isWanted);
    }
}

TEST_CASE("Whoever leaves a present or a spin behind is reminded of it")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    core::ApplicationSession::Current()->OnPause(true);
    engine::Files().Wait();
    const auto planned = services::ReadReminders();
    for (const auto kind : {services::ReminderKind::DailyRewardReady, services::ReminderKind::AdBoostReady}) {
        CAPTURE(kind);
        CHECK(std::ranges::count(planned, kind, &services::Reminder::kind) == 1);
    }
}

TEST_CASE("What the night brings is told one after the other in the morning, also to who took his present")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    const engine::DateTime tomorrow = engine::LocalNow().Date().AddDays(1);
    core::GameSession::Current()->Model().totalRocketsLaunched = 100;
    core::CurrentSeasonEventModel& season = *core::Persistence::GetSeasonEvent().current;
    season.seasonId = "any";
    season.startTimeUtc = tomorrow.AddDays(-9).ToUniversalTime();
    season.endTimeUtc = tomorrow.AddDays(1).ToUniversalTime();
    season.serverConfirmedRunning = true;
    core::Get<economy::Player>().rewards.ClaimDailyReward();
    core::Get<shop::BatteryShop>().Refresh();

    core::ApplicationSession::Current()->OnPause(true);
    engine::Files().Wait();
    const auto planned = services::ReadReminders();
    using enum services::ReminderKind;
    double quarter = 0;
    for (const auto kind : {SeasonEndTomorrow, DailyRewardReady, BatteriesAvailable}) {
        CAPTURE(kind);
        const auto reminder = std::ranges::find(planned, kind, &services::Reminder::kind);
        REQUIRE(reminder != planned.end());
        CHECK(reminder->due.ToLocalTime() == tomorrow.AddHours(8 + quarter++ / 4));
    }
}

TEST_CASE("A tapped reminder leads to its place from every page, but never away from a launch")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    OpenAllHangars();
    const auto tap = [](core::HangarId place) {
        core::Get<services::ReminderManager>().OnTap(
            {.kind = services::ReminderKind::BuildFinished, .place = place});
    };
    const auto here = [] { return core::HangarSession::Current()->Info().HangarId(); };

    for (const char* page : {"Map", "Leaders", "Shop"}) {
        CAPTURE(page);
        const core::HangarId other = here() == core::HangarId::FirstHangar ? core::HangarId::SecondHangar
                                                                           : core::HangarId::FirstHangar;
        game.Command(std::string("tap Footer/") + page + "/Tab");
        game.Command("advance 1");
        tap(other);
        game.Command("advance 1");
        CHECK(here() == other);
        CHECK_FALSE(ui::CloseableUIManager::Current()->AnyCloseableOpen());
    }

    production::PayForLaunch(core::HangarSession::Current()->Info());
    tap(core::HangarId::FirstHangar);
    game.Command("advance 1");
    CHECK(here() == core::HangarId::SecondHangar);
}

TEST_CASE("Who comes back by a reminder is paid for every hangar, however long the way takes")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    OpenAllHangars();
    double income = 0;
    for (const core::HangarId place : {core::HangarId::SecondHangar, core::HangarId::FirstHangar}) {
        core::GameSession::Current()->ChangeGameContext(place);
        game.Command("option OpenAllFloors");
        income += boosts::GetIdleRewardPerSecond(core::HangarSession::Current()->Info()).ToDouble();
    }
    economy::NumberWallet& coins = economy::Player::Current().softCurrencyWallet;
    coins.Spend(coins.Current());

    constexpr double away = 5000;
    const engine::Subscription leaving = engine::Application::Current().OnPause.Subscribe([&game] {
        game.World().Time().Skip(away);
        core::Get<services::ReminderManager>().OnTap(
            {.kind = services::ReminderKind::BuildFinished, .place = core::HangarId::SecondHangar});
        game.World().Time().Skip(away);
        core::GameSession::Current()->Save(); // as a season does that begins meanwhile
    });
    game.Command("away 0");
    game.Command("advance 1");
    game.Command("tap idle_reward/Collect");
    CHECK(core::HangarSession::Current()->Info().HangarId() == core::HangarId::SecondHangar);
    CHECK(coins.Current().ToDouble() == doctest::Approx(2 * away * income).epsilon(0.02));
}
