#include "game/mission_builder.h"

#include "engine/scene/object.h"
#include "production/areas/bottlenecks.h"
#include "production/areas/work_areas.h"
#include "production/benches/work_bench.h"
#include "production/chain.h"
#include "production/hangar_context.h"
#include "production/view/hangar_scenery.h"
#include "progression/objectives/objective_manager.h"

#include <algorithm>

namespace game {

using production::BaseWorkArea;

void MissionBuilder::BuildMission(progression::ObjectiveManager& objectives)
{
    context = Owner().Get<production::HangarContext>();
    core::GameInfo& info = objectives.GameInfo();
    const int height = std::clamp(info.Level(), MinimumConstructionTowerSize, core::GameInfo::MaximumFloors);
    production::LayOutChain(*context, height - 1);
    // The record has always held one floor more than the tower.
    const int wanted = std::min(info.FloorCount() + height - 1, height);
    while (info.FloorCount() < wanted) {
        info.AddFloor();
    }

    Follow(*context->deliverer);
    Follow(*context->elevator);
    for (const auto& engineers : context->engineers) {
        Follow(*engineers);
        engineers->WorkBenchSink()->OnChange.Always([this](const foundation::Number& income) {
            context->wallet->EarnSilent(income, economy::CurrencyEarnSource::Engineer);
        });
    }
    auto& scenery = Owner().Add<production::HangarScenery>();
    scenery.Setup(*context);
    production::SetUpChain(*context);
    scenery.Refresh(false);

    auto& bottlenecks = Owner().Add<production::Bottlenecks>();
    bottlenecks.Follow(*context);
    bottlenecks.OnBottleneckStateChanged.Always([&bottlenecks, &info](economy::Workstation, bool) {
        info.SetProductionBottlenecked(bottlenecks.IsBottlenecking(economy::Workstation::Elevator) ||
                                       bottlenecks.IsBottlenecking(economy::Workstation::Deliverer));
    });
}

void MissionBuilder::Follow(BaseWorkArea& area)
{
    area.OnLevelUpgrade.Always([this, &area](int levels) { OnFloorUpgraded(area, levels); });
    area.OnUnlock.Always([this, &area] { OnWorkAreaUnlocked(area); });
    area.OnWorkBenchDepleted.Always([this](economy::Workstation station) { OnWorkBenchDepleted(station); });
}

int MissionBuilder::TotalFloorCount() const
{
    return static_cast<int>(context->engineers.size()) + 1;
}

int MissionBuilder::UnlockedFloorCount() const
{
    return static_cast<int>(std::ranges::count_if(
        context->engineers, [](const auto& engineers) { return !engineers->IsLocked(); }));
}

BaseWorkArea* MissionBuilder::FindWorkArea(const core::Floor& record) const
{
    if (&record == &context->elevator->FloorData()) {
        return context->elevator.Get();
    }
    if (&record == &context->deliverer->FloorData()) {
        return context->deliverer.Get();
    }
    const auto floor = static_cast<std::size_t>(record.floorNumber);
    return floor < context->engineers.size() ? context->engineers[floor].Get() : nullptr;
}

} // namespace game
