#pragma once

#include "core/save/game_save_file.h"

/// What a player has after some months: every hangar, with full crews on all floors, and a rich inventory.
core::GameSaveFile LateGame();
