#pragma once

#include "economy/balance/balance_database.h"
#include "engine/event/event.h"

/// The balance databases of the running game; each is loaded when it is first asked for.
namespace economy::BalanceDatabaseProvider {

const BalanceDatabase& DefaultInstance();
const BalanceDatabase& TutorialInstance();
/// Needs a running season. DropSeason lets go of it, so that the next season plays on its own tables.
const SeasonBalanceDatabase& SeasonInstance();
void DropSeason();

/// Until the second rocket is launched.
bool MainTutorialInProgress();
/// The one to ask about ordinary hangars now.
const BalanceDatabase& MainInstance();
/// The one to ask about this hangar.
const BalanceDatabase& GetBalanceInstance(core::HangarId hangar);

/// The one that the work areas on screen follow; none before the first Initialize. After the second launch it
/// lags behind MainInstance until the next Initialize.
const BalanceDatabase* CurrentInstance();
/// At the start of a game session.
void Initialize();
void Initialize(const BalanceDatabase& database);
/// Raised when CurrentInstance has changed.
engine::Event<>& OnInstanceChange();

} // namespace economy::BalanceDatabaseProvider
