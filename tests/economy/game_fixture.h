#pragma once

#include "core/save/game_session_model.h"
#include "core/save/player_model.h"
#include "core/session.h"
#include "economy/game_context.h"
#include "economy/player/player.h"
#include "expected_errors.h"
#include "services/play_statistics.h"

#include <string>
#include <vector>

// A running game with a new player, without scenes and screens.
struct GameFixture : core::GameSession {
    ToleratedErrors unsentEvents{"Main thread not initialized", "there is no hangar on screen"};
    core::GameSessionModel sessionModel;
    core::PlayerModel playerModel;
    core::AnalyticsModel analyticsModel;
    services::PlayStatistics statistics{analyticsModel};
    economy::Player owner{playerModel, statistics};

    GameFixture()
    {
        model = &sessionModel;
        Put(&owner);
        Put<economy::Wallets>(&owner);
        Put(&owner.inventory);
    }
    ~GameFixture() override { economy::Context() = economy::GameContext(); }

    void ChangeGameContext(core::HangarId) override {}
    bool UnlockHangar(core::HangarId) override { return false; }
    core::HangarId NextHangarToUnlock() const override { return core::HangarId::Invalid; }
    void Save(bool) override {}
    void LaunchRockets(int) override {}
    core::GameInfo* Hangar(core::HangarId) override { return nullptr; }
};
