#include "production/workers/engineer_worker.h"

#include "production/benches/work_bench.h"

namespace production {

void EngineerWorker::OnSinkWork(WorkBench& bench)
{
    const foundation::Number earned = currentLoad * static_cast<double>(FinalMultiplier());
    currentLoad = foundation::Number::Zero;
    ShowIncome(earned, FinalVisibleMultiplier());
    bench.IncrementLoad(earned);
}

} // namespace production
