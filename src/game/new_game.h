#pragma once

#include "engine/scene/component.h"
#include "foundation/number/number.h"

#include <map>

namespace core {
struct PlayerModel;
struct GameSessionModel;
} // namespace core

namespace production {
class BaseWorkArea;
class Mission;
} // namespace production

namespace game {

/// A new player finds enough coins for his first crews.
void PrepareNewGame(core::PlayerModel& player, const core::GameSessionModel& session);

/// The first three crews never cost more than the player has, all together: nobody earns before they are
/// there. A new player hires them one by one, for a third of his first coins each; later on they come
/// together.
class FirstCrews : public engine::Component {
public:
    void Setup(production::Mission& mission, bool isNewGame);

private:
    std::map<const production::BaseWorkArea*, foundation::Number> fullPrices;
};

} // namespace game
