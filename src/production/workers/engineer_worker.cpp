#include "production/workers/engineer_worker.h"

#include "production/benches/work_bench.h"

namespace production {

void EngineerWorker::OnSinkWork(WorkBench& bench)
{
    income.amount = currentLoad * static_cast<double>(FinalMultiplier());
    income.visibleMultiplier = FinalVisibleMultiplier();
    ++income.count;
    currentLoad = foundation::Number::Zero;
    bench.IncrementLoad(income.amount);
}

} // namespace production
