#include "boosts/production_rate.h"
#include "core/game_info.h"
#include "core/save/hangar_models.h"
#include "core/save/persistence.h"
#include "core/save/player_model.h"
#include "core/save/save_folder.h"
#include "engine/scene/now.h"
#include "foundation/random/choice.h"
#include "game/open_hangars.h"
#include "game/running_game.h"
#include "screens/universe_map/universe_map.h"

#include <doctest/doctest.h>

#include <array>

using core::GameSession;
using core::HangarId;

namespace {

constexpr std::array Places{HangarId(0, 0), HangarId(0, 1), HangarId(0, 2)};

double IdleIncome()
{
    double sum = 0;
    for (const HangarId place : Places) {
        sum += boosts::GetIdleRewardPerSecond(*GameSession::Current()->Hangar(place)).ToDouble();
    }
    return sum;
}

/// With what is still to be collected.
double Earned()
{
    double sum = core::Persistence::GetPlayer().softCurrency.totalEarned.ToDouble();
    for (const HangarId place : Places) {
        const auto& owed = GameSession::Current()->Hangar(place)->Model().owedIdleReward;
        sum += owed ? owed->reward.ToDouble() : 0;
    }
    return sum;
}

} // namespace

TEST_CASE("Whatever the player does, each of his hangars is paid for all of the time")
{
    const SaveFolder folder;
    auto game = std::make_unique<RunningGame>(folder.path);
    game->Load();
    OpenAllHangars();
    for (const HangarId place : Places) {
        GameSession::Current()->ChangeGameContext(place);
        game->Command("option OpenAllFloors");
    }
    core::Persistence::GetPlayer().softCurrency = {};
    const double income = IdleIncome();
    const engine::DateTime start = engine::UtcNow();

    foundation::RandomProvider chance(1);
    for (int step = 0; step < 100; ++step) {
        ui::UniverseMap& map = core::Get<ui::UniverseMap>();
        switch (const int kind = chance.Range(0, 8)) {
        case 0:
            map.IsOpen() ? map.Close() : map.Open();
            break;
        case 1:
            core::ApplicationSession::Current()->Reload();
            game->Command("advance 0.1");
            game->Load();
            break;
        case 2: {
            const engine::DateTime closed = engine::UtcNow();
            game.reset();
            core::Persistence::Unload();
            game = std::make_unique<RunningGame>(folder.path);
            game->World().Time().Simulate(closed.AddSeconds(chance.Range(0, 50000)));
            game->Load();
            break;
        }
        case 3:
        case 4:
            GameSession::Current()->ChangeGameContext(foundation::Random(Places, chance));
            break;
        default:
            game->Command("away " + std::to_string(kind == 5 ? 30 : chance.Range(100, 200000)));
        }
        game->Command("advance 0.5");
        try {
            game->Command("tap idle_reward/Collect");
        } catch (const std::runtime_error&) { // it was too little for a question
        }
        game->Command("advance 0.5");
    }
    // Some seasons have passed meanwhile. One lost night of one hangar is a thousandth of it all.
    const double time = (engine::UtcNow() - start).TotalSeconds();
    CHECK(Earned() == doctest::Approx(income * time).epsilon(0.0005));
}
