#include "production/crews/bottlenecks.h"

#include "production/crews/chain.h"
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
    // Research and leaders change the rates, too.
    subscriptions += itsMission.elevator->OnWorkCycleCompleted.Subscribe([this] { Evaluate(); });
}

void Bottlenecks::Evaluate()
{
    const LinkRates rates =
        RatesOfLinks(*mission->info, *mission->balance, mission->globalModifiers->Modifiers(),
                     mission->info->SuperWorker().BoostFactors(), Outlook::NextMinute);
    const auto least = std::ranges::min_element(rates);
    const auto now = *least == foundation::Number::Zero
                         ? std::nullopt
                         : std::optional(static_cast<core::Workstation>(least - rates.begin()));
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

} // namespace production
