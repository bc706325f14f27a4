#include "boosts/production_rate.h"
#include "boosts/rocket_reminder.h"
#include "core/game_info.h"
#include "core/save/hangar_models.h"
#include "core/save/save_folder.h"
#include "economy/player/player.h"
#include "foundation/settings/game_settings.h"
#include "game/running_game.h"
#include "production/mission/mission.h"
#include "production/rocket/payload.h"
#include "services/reminders/reminder.h"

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
