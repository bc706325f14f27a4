#include "production/crews/bottlenecks.h"

#include "economy/openings.h"
#include "production/crews/work_areas.h"
#include "production/leaders/leader.h"
#include "production/mission/hangar_modifiers_manager.h"
#include "production/mission/mission.h"

#include <algorithm>
#include <utility>

namespace production {

void Bottlenecks::Follow(Mission& itsMission)
{
    mission = itsMission;
    for (BaseWorkArea* area : WorkAreasOf(itsMission)) {
        subscriptions += area->OnLevelUpgrade.Subscribe([this](int) { Evaluate(); });
        subscriptions += area->OnUnlock.Subscribe([this] { Evaluate(); });
    }
    // Research, leaders, piles and incidents change the rates, too. An incident stops one of the two at most.
    for (BaseWorkArea* area :
         std::initializer_list<BaseWorkArea*>{itsMission.elevator.Get(), itsMission.deliverer.Get()}) {
        subscriptions += area->OnWorkCycleCompleted.Subscribe([this] { Evaluate(); });
    }
}

foundation::Number Bottlenecks::GainFrom(core::Workstation station, const foundation::Number& more) const
{
    LinkRates rates = Rates();
    const foundation::Number before = std::ranges::min(rates);
    rates[static_cast<std::size_t>(station)] += more;
    return std::ranges::min(rates) - before;
}

LinkRates Bottlenecks::Rates() const
{
    return RatesOfLinks(*mission->info, *mission->balance, mission->globalModifiers->Modifiers(),
                        mission->info->SuperWorker().BoostFactors(), Outlook::NextMinute);
}

void Bottlenecks::Evaluate()
{
    const LinkRates rates = Rates();
    const auto least = std::ranges::min_element(rates);
    const bool isComplete = !mission->deliverer->IsLocked() && !mission->elevator->IsLocked() &&
                            mission->info->GetUnlockedFloorCount() > 0;
    const auto now =
        isComplete ? std::optional(static_cast<core::Workstation>(least - rates.begin())) : std::nullopt;
    const auto before = std::exchange(weakest, now);
    if (before == now) {
        return;
    }
    if (before) {
        OnBottleneckStateChanged(*before, false);
    }
    if (now) {
        OnBottleneckStateChanged(*now, true);
    }
}

std::optional<core::Workstation> WeakestLink(const Mission& mission)
{
    return mission.bottlenecks ? mission.bottlenecks->Weakest() : std::nullopt;
}

std::optional<core::Workstation> KnownBottleneck(const Mission& mission)
{
    return economy::IsOpen(economy::Opening::Bottlenecks) ? WeakestLink(mission) : std::nullopt;
}

} // namespace production
