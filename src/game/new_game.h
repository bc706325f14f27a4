#pragma once

#include "engine/scene/component.h"

namespace core {
struct PlayerModel;
struct GameSessionModel;
} // namespace core

namespace production {
class Mission;
}

namespace game {

/// What a new player finds until somebody greets him and shows him around: enough coins for the first crews.
void PrepareNewGame(core::PlayerModel& player, const core::GameSessionModel& session);

/// The first three crews share these coins: whatever the player buys meanwhile, he can hire the others.
/// Nobody earns before all three are there.
class FirstCrewPrices : public engine::Component {
public:
    void Setup(production::Mission& mission);
};

} // namespace game
