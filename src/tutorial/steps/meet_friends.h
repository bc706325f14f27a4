#pragma once

#include "tutorial/guide.h"

namespace tutorial {

/// Shows where friends meet, as long as the player hasn't joined any.
engine::Routine MeetFriends(Guide& guide);

} // namespace tutorial
