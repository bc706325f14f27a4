#pragma once

#include "services/people/player_progress.h"

#include <string>
#include <string_view>

/// What comes from other people's games may be damaged, of a later version, or made to do harm.
namespace services::FromOthers {

/// One line of a few visible characters, without mark-up; it may be empty.
std::string Name(std::string_view text);
/// Fit to become part of an address or a file's name.
bool IsId(std::string_view text);
/// Counts and amounts have the ranges that they have in saves; a place that this version lacks reads as
/// HangarId::Invalid.
PlayerProgress Progress(PlayerProgress progress);

} // namespace services::FromOthers
