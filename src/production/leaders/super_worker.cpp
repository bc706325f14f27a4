#include "production/leaders/super_worker.h"

#include "economy/balance/balance_database_provider.h"

namespace production {

namespace Balances = economy::BalanceDatabaseProvider;

SuperWorker& SuperWorker::DefaultWorker()
{
    static SuperWorker worker(*Balances::DefaultInstance().GetSuperWorkerBalance(DEFAULT_ID, 0));
    return worker;
}

SuperWorker::SuperWorker(const economy::SuperWorkerBalance& atLevel)
    : balance(&atLevel), team(&Balances::DefaultInstance().GetSuperWorkerTeam(atLevel.TeamId()))
{
}

} // namespace production
