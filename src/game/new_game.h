#pragma once

namespace core {
struct PlayerModel;
struct GameSessionModel;
} // namespace core

namespace game {

/// What a new player finds until somebody greets him and shows him around: enough coins for the first crews.
void PrepareNewGame(core::PlayerModel& player, const core::GameSessionModel& session);

} // namespace game
