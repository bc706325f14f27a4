#include "boosts/income_boost_manager.h"

#include "economy/items/item_ids.h"
#include "engine/scene/now.h"

#include <algorithm>
#include <utility>

namespace boosts {

using engine::DateTime;
using engine::TimeSpan;

namespace {

constexpr double LongestRest = 600; // seconds

bool IsSame(const IncomeBoostActivation& a, const IncomeBoostActivation& b)
{
    return a.hangar == b.hangar && a.startDate == b.startDate && a.multiplier == b.multiplier &&
           a.duration == b.duration && a.id == b.id;
}

} // namespace

IncomeBoostManager::IncomeBoostManager(core::GameSessionModel& model, engine::Component& runner,
                                       std::function<bool()> isAdShowing)
    : saved(model.activeIncomeBoosts), clock(model.boostClock)
{
    std::ranges::copy_if(saved, std::back_inserter(active),
                         [](const auto& boost) { return !boost->hasEnded; });
    FollowClock();
    std::erase_if(active, [](const auto& boost) { return boost->hasEnded = HasExpired(*boost); });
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

// When the clock is set back, the running boosts move back with it, so that none of them lasts longer. When
// it is put right they move along, also if the game was closed in between. A step of less than half the way
// isn't that: so much time has passed.
void IncomeBoostManager::FollowClock()
{
    const DateTime now = engine::UtcNow();
    const double passed = (now - std::exchange(clock.lastSeen, now)).TotalSeconds();
    const bool isPutRight = clock.setBack > 0 && passed * 2 > clock.setBack;
    const double shift = std::min(passed, isPutRight ? clock.setBack : 0);
    clock.setBack = active.empty() ? 0 : clock.setBack - shift;
    for (const auto& boost : active) {
        boost->startDate = boost->startDate.AddSeconds(shift);
    }
}

void IncomeBoostManager::RemoveExpired()
{
    FollowClock();
    if (!isResting) {
        GoOn();
    }
    // A copy, since listeners may start and clear boosts.
    core::RecordList<IncomeBoostActivation> over;
    std::ranges::copy_if(active, std::back_inserter(over),
                         [](const auto& boost) { return HasExpired(*boost); });
    for (const auto& boost : over) {
        if (std::erase(active, boost) > 0) {
            boost->hasEnded = true;
            TellOfEnd(boost->id);
        }
    }
}

void IncomeBoostManager::Rest()
{
    FollowClock();
    isResting = true;
    const DateTime now = engine::UtcNow();
    for (const auto& boost : active) {
        if (boost->isPermanent || HasExpired(*boost) || boost->startDate >= now) {
            continue;
        }
        // What has run of it still counts for the time away from other hangars.
        IncomeBoostActivation& past = *saved.emplace_back(std::make_shared<IncomeBoostActivation>(*boost));
        past.duration = (now - past.startDate).TotalSeconds();
        past.hasEnded = true;
        boost->duration -= past.duration;
        boost->startDate = now.AddSeconds(LongestRest);
    }
}

void IncomeBoostManager::GoOn()
{
    isResting = false;
    for (const auto& boost : active) { // from now on, also one of a clock that was ahead
        boost->startDate = std::min(boost->startDate, engine::UtcNow());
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

float IncomeBoostManager::LastingMultiplier() const
{
    core::RecordList<IncomeBoostActivation> lasting;
    std::ranges::copy_if(active, std::back_inserter(lasting),
                         [](const auto& boost) { return boost->isPermanent; });
    return IncomeBoostCalculator::GetGlobalMultiplier(lasting);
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

double IncomeBoostManager::GetBoostedSeconds(DateTime from, DateTime to) const
{
    return IncomeBoostCalculator::GetBoostedSeconds(from, to, saved);
}

void IncomeBoostManager::ForgetEnded(DateTime before)
{
    std::erase_if(saved, [&](const auto& boost) {
        return EndDate(*boost) <= before && std::ranges::count(active, boost) == 0;
    });
}

bool IncomeBoostManager::ActivateGlobalBoost(const IncomeBoost& boost)
{
    FollowClock();
    active.push_back(saved.emplace_back(std::make_shared<IncomeBoostActivation>(Activate(boost))));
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
        std::erase(saved, *found);
        active.erase(found);
    }
    TellOfEnd(id);
}

void IncomeBoostManager::TellOfEnd(const std::string& id)
{
    Refresh();
    OnBoostExpired();
    if (!id.empty()) {
        OnSpecificBoostExpired(id);
    }
}

void IncomeBoostManager::ClearAllBoosts()
{
    for (auto* boosts : {&active, &saved}) {
        std::erase_if(*boosts, [](const auto& boost) { return !boost->isPermanent; });
    }
    Refresh();
    OnBoostExpired();
}

} // namespace boosts
