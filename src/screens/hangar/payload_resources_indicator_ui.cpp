#include "screens/hangar/payload_resources_indicator_ui.h"

#include "core/session.h"
#include "economy/balance/game_balance.h"
#include "economy/openings.h"
#include "engine/ui/anchors.h"
#include "engine/ui/registry.h"
#include "production/crews/work_areas.h"
#include "production/mission/hangar.h"
#include "production/mission/mission.h"
#include "production/mission/mission_end.h"
#include "production/mission/objective_manager.h"
#include "production/rocket/rocket_transport.h"
#include "production/view/upgrade_pivot.h"
#include "ui/looks/item_picture.h"

namespace ui {

REGISTER_COMPONENT(PayloadResourcesIndicatorUI);

void PayloadResourcesIndicatorUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Icon", icon);
    parts.Bind("Amount", amount);
}

void PayloadResourcesIndicatorUI::Setup(const production::Mission& mission)
{
    transport = mission.transport;
    subscriptions += core::Get<production::ObjectiveManager>().OnSubObjectiveStart.Subscribe(
        [this](core::RocketBuildObjectiveStateEnum) { EvaluateVisibility(); });
    subscriptions += transport->OnDestinationReached.Subscribe([this] { EvaluateVisibility(); });
    Owner().Get<engine::ui::WorldSpaceAnchor>()->SetPivot(
        &production::UpgradePivot(*mission.engineers.back()));

    amount->SetText(std::to_string(production::SuppliesOf(*mission.info)));
    icon->SetSource(ResourcePicture(mission.Terms().resourceRewardType));
    EvaluateVisibility();
}

bool PayloadResourcesIndicatorUI::ShouldBeEnabled() const
{
    return !core::Get<production::ObjectiveManager>().IsIn(
               core::RocketBuildObjectiveStateEnum::PayloadBuildObjectiveState) &&
           economy::IsOpen(economy::Opening::PayloadResources) && transport->HasReachedDestination();
}

} // namespace ui
