#pragma once

namespace core {
struct PlayerModel;
struct GameSessionModel;
} // namespace core

namespace production {
class HangarContext;
}

namespace game {

/// What a new player finds until somebody greets him and shows him around: enough coins for the first crews.
void PrepareNewGame(core::PlayerModel& player, const core::GameSessionModel& session);
/// Each of the first three crews costs a third of that.
void PriceFirstCrews(const production::HangarContext& hangar, const core::GameSessionModel& session);

} // namespace game
