#pragma once

#include "engine/base/event.h"

namespace core {
class GameSession;
}

namespace game {

/// Connects what happens in the game with the events that tell of it, for as long as the result lives.
engine::Subscriptions ReportEvents(core::GameSession& session);

} // namespace game
