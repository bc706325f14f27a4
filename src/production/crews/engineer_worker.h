#pragma once

#include "production/crews/worker.h"

namespace production {

/// What he works off is the hangar's income.
class EngineerWorker : public Worker {
protected:
    void OnSinkWork(WorkBench& bench) override;
};

} // namespace production
