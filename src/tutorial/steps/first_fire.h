#pragma once

#include "tutorial/guide.h"

namespace tutorial {

/// The first incident breaks out for the player to learn from. Others follow only afterwards.
engine::Routine FightFirstFire(Guide& guide);

} // namespace tutorial
