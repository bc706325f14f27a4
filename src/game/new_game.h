#pragma once

#include "engine/scene/component.h"

namespace core {
struct PlayerModel;
struct GameSessionModel;
} // namespace core

namespace production {
class Mission;
} // namespace production

namespace game {

/// A new player finds enough coins for his first crews.
void PrepareNewGame(core::PlayerModel& player, const core::GameSessionModel& session);

/// A new player hires his first three crews for a third of his first coins each, and never for more than he
/// has, all together: nobody earns before they are there.
class FirstCrews : public engine::Component {
public:
    void Setup(production::Mission& mission);
};

} // namespace game
