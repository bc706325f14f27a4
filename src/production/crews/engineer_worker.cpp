#include "production/crews/engineer_worker.h"

#include "economy/game_context.h"
#include "production/crews/base_work_area.h"
#include "production/crews/work_bench.h"

namespace production {

void EngineerWorker::OnSinkWork(WorkBench& bench)
{
    const double boosts = economy::Context().incomeMultiplier();
    const foundation::Number earned = currentLoad * (area->Factors().production * boosts);
    currentLoad = foundation::Number::Zero;
    // Only what he has to thank a boost for: research works always.
    ShowIncome(earned, static_cast<float>(area->WorkAreaBoost().Factors().production * boosts));
    bench.IncrementLoad(earned);
}

} // namespace production
