#pragma once

#include "production/workers/worker.h"

namespace production {

// What he works off is the hangar's income.
class EngineerWorker : public Worker {
public:
    // What he earned last, for the text above his head.
    struct Income {
        foundation::Number amount;
        float visibleMultiplier = 1;
        int count = 0;
    };
    const Income& LastIncome() const { return income; }

protected:
    void OnSinkWork(WorkBench& bench) override;

private:
    Income income;
};

} // namespace production
