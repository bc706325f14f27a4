#include "production/leaders/super_worker.h"

#include "economy/balance/balance_database_provider.h"

namespace production {

namespace Balances = economy::BalanceDatabaseProvider;

const std::shared_ptr<SuperWorker>& SuperWorker::DefaultWorker()
{
    static const auto worker =
        std::make_shared<SuperWorker>(*Balances::DefaultInstance().GetSuperWorkerBalance(DEFAULT_ID, 0));
    return worker;
}

SuperWorker::SuperWorker(const economy::SuperWorkerBalance& atLevel)
    : balance(&atLevel), team(&Balances::DefaultInstance().GetSuperWorkerTeam(atLevel.TeamId()))
{
}

} // namespace production
