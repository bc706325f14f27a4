#include "boosts/income_boost_manager.h"

#include "economy/items/item_ids.h"

#include <algorithm>
#include <utility>

namespace boosts {

using engine::TimeSpan;

namespace {

bool IsSame(const IncomeBoostActivation& a, const IncomeBoostActivation& b)
{
    return a.hangar == b.hangar && a.startDate == b.startDate && a.multiplier == b.multiplier &&
           a.duration == b.duration && a.id == b.id;
}

} // namespace

IncomeBoostManager::IncomeBoostManager(core::GameSessionModel& model, engine::Component& runner,
                                       std::function<bool()> isAdShowing)
    : active(model.activeIncomeBoosts)
{
    std::erase(active, nullptr);
    Refresh();
    runner.Start(EndWhatExpires(std::move(isAdShowing)));
}

engine::Routine IncomeBoostManager::EndWhatExpires(std::function<bool()> isAdShowing)
{
    for (;;) {
        if (!isAdShowing()) {
            RemoveExpired();
        }
        co_await engine::Seconds{1};
    }
}

void IncomeBoostManager::RemoveExpired()
{
    // A copy, since listeners may start and clear boosts.
    core::RecordList<IncomeBoostActivation> over;
    std::ranges::copy_if(active, std::back_inserter(over),
                         [](const auto& boost) { return HasExpired(*boost); });
    for (const auto& boost : over) {
        if (std::ranges::count(active, boost) > 0) {
            expired.push_back(boost);
            ClearBoost(*boost);
        }
    }
}

void IncomeBoostManager::Refresh()
{
    totalMultiplier = IncomeBoostCalculator::GetGlobalMultiplier(active);
    spaceDogMultiplier = SumOf(economy::ItemIds::SpaceDogBoost);
    rouletteMultiplier = SumOf(economy::ItemIds::RouletteBoost);
}

float IncomeBoostManager::SumOf(std::string_view id) const
{
    float sum = 0;
    for (const auto& boost : active) {
        sum += boost->id == id ? boost->multiplier : 0;
    }
    return sum;
}

bool IncomeBoostManager::HasPermanentProductionBoost() const
{
    return std::ranges::any_of(
        active, [](const auto& boost) { return boost->id == economy::ItemIds::PermanentBoost; });
}

bool IncomeBoostManager::HasTimedBoost() const
{
    return std::ranges::any_of(active, [](const auto& boost) { return !boost->isPermanent; });
}

TimeSpan IncomeBoostManager::GetMinimumDurationLeft() const
{
    TimeSpan least = active.empty() ? TimeSpan::Zero : TimeSpan::MaxValue;
    for (const auto& boost : active) {
        least = std::min(least, TimeLeft(*boost));
    }
    return least;
}

double IncomeBoostManager::GetBoostedSeconds(engine::DateTime from, engine::DateTime to) const
{
    core::RecordList<IncomeBoostActivation> all = expired;
    all.insert(all.end(), active.begin(), active.end());
    return IncomeBoostCalculator::GetBoostedSeconds(from, to, all);
}

bool IncomeBoostManager::ActivateGlobalBoost(const IncomeBoost& boost)
{
    active.push_back(std::make_shared<IncomeBoostActivation>(Activate(boost)));
    Refresh();
    const std::string id = boost.id; // a listener may free the item that it belongs to
    OnSpecificBoostActivated(id);
    OnBoostActivated();
    return true;
}

void IncomeBoostManager::IncreaseBoostDuration(IncomeBoostActivation& boost, double seconds)
{
    boost.duration += seconds;
}

void IncomeBoostManager::ClearBoost(const IncomeBoostActivation& boost)
{
    const std::string id = boost.id;
    const auto found = std::ranges::find_if(active, [&](const auto& other) { return IsSame(*other, boost); });
    if (found != active.end()) {
        active.erase(found);
    }
    Refresh();
    OnBoostExpired();
    if (!id.empty()) {
        OnSpecificBoostExpired(id);
    }
}

void IncomeBoostManager::ClearAllBoosts()
{
    std::erase_if(active, [](const auto& boost) { return !boost->isPermanent; });
    Refresh();
    OnBoostExpired();
}

} // namespace boosts
