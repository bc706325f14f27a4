#pragma once

#include "economy/balance/balance_database.h"
#include "economy/leaders/leader_balance.h"

namespace economy {

/// The first rockets are built by tables of their own.
inline constexpr int TutorialRockets = 2;
bool MainTutorialInProgress();

/// The tables that this hangar plays by; a mission keeps those it began with. They are loaded when they are
/// first asked for and stay to the end of the process.
const BalanceDatabase& BalanceOf(core::HangarId hangar);
/// The same at another time: once so many rockets were launched.
const BalanceDatabase& BalanceOf(core::HangarId hangar, int rocketsLaunched);

/// The same in every hangar and at any time.
const SuperWorkerDatabase& Leaders();

/// Throws std::logic_error without a running season. DropSeason lets the next season bring its own tables.
const SeasonBalanceDatabase& SeasonBalance();
void DropSeason();

} // namespace economy
