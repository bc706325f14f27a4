#pragma once

#include "services/people/circle.h"

namespace game {

/// What friends see of the game in progress.
services::PlayerProgress OwnProgress();

/// The player among his friends. Without a server he has none.
std::unique_ptr<services::Circle> MakePeople(services::Backend* server, services::Account* account);

} // namespace game
