#include "boosts/income_boost_calculator.h"

#include "boosts/income_boost.h"

#include <algorithm>
#include <map>

namespace boosts::IncomeBoostCalculator {

using engine::DateTime;

namespace {

struct Running {
    int count = 0;
    double multiplier = 0;

    double Factor() const { return count > 0 ? multiplier : BaseMultiplier; }
    void Add(int boosts, double itsMultiplier)
    {
        count += boosts;
        multiplier += boosts * itsMultiplier;
    }
};

} // namespace

float GetGlobalMultiplier(Boosts boosts)
{
    Running running;
    for (const auto& boost : boosts) {
        running.Add(1, boost->multiplier);
    }
    return static_cast<float>(running.Factor());
}

double GetBoostedSeconds(DateTime from, DateTime to, Boosts boosts)
{
    if (to <= from) {
        return 0;
    }
    std::map<DateTime, Running> changes{{to, {}}};
    for (const auto& boost : boosts) {
        const DateTime start = std::max(from, boost->startDate);
        const DateTime end = std::min(to, EndDate(*boost));
        if (start < end) {
            changes[start].Add(1, boost->multiplier);
            changes[end].Add(-1, boost->multiplier);
        }
    }
    double seconds = 0;
    Running running;
    for (const auto& [date, change] : changes) {
        seconds += (date - from).TotalSeconds() * running.Factor();
        from = date;
        running.count += change.count;
        running.multiplier += change.multiplier;
    }
    return seconds;
}

} // namespace boosts::IncomeBoostCalculator
