#pragma once

#include "economy/balance/balance_database.h"
#include "economy/leaders/leader_balance.h"
#include "economy/tables/database_assets.h"

#include <memory>

/// Loads the tables of each balance database. These throw when a table is missing or faulty.
namespace economy::BalanceDatabaseFactory {

std::unique_ptr<BalanceDatabase> DefaultBalance();
/// For the time before the second launch; its work areas know the first hangar only.
std::unique_ptr<BalanceDatabase> TutorialBalance();
std::unique_ptr<SeasonBalanceDatabase> SeasonBalance(const DatabaseAssetCollection& seasonAssets);
std::unique_ptr<SuperWorkerDatabase> LeaderBalance();

} // namespace economy::BalanceDatabaseFactory
