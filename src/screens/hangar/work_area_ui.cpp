#include "screens/hangar/work_area_ui.h"

#include "engine/ui/motion.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"
#include "production/view/upgrade_pivot.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/work_area_style.h"

namespace ui {

REGISTER_COMPONENT(WorkAreaUI);

void WorkAreaUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Locked", locked);
    parts.Bind("Unlocked", unlocked);
    parts.Bind("Warning", warning);
}

void WorkAreaUI::Setup(production::BaseWorkArea& area)
{
    workArea = &area;
    states.Setup(Owner());
    engine::ui::ApplyStyle(unlocked->Owner(), WorkAreaStyle(area.Workstation()));
    Owner().Get<engine::ui::WorldSpaceAnchor>()->SetPivot(&production::UpgradePivot(area));
    Owner().Child("Coin")->Get<engine::ui::Picture>()->SetSource(
        CurrencyPicture(area.Mission().wallet->CurrencyType()));
    if (area.Workstation() == core::Workstation::Elevator) {
        locked->Owner().rect->SetLift(64);
    }
    if (area.Workstation() == core::Workstation::Platform) {
        constexpr float aboveBatteries = 96; // they stand where the next storey is to come
        locked->Owner().rect->SetLift(aboveBatteries);
    }

    if (area.FloorNumber() > 0) {
        previousWorkArea = area.Mission().engineers[static_cast<std::size_t>(area.FloorNumber() - 1)].Get();
        subscriptions += previousWorkArea->OnUnlock.Subscribe([this] { EvaluateVisibility(); });
    }
    subscriptions += hidden.OnChange().Subscribe([this] { EvaluateVisibility(); });
    subscriptions += area.OnWorkAreaDestroyed.Subscribe([this] { Owner().Destroy(); });
    subscriptions += area.OnUnlock.Subscribe([this] {
        EvaluateState();
        constexpr float largest = 1.3f;
        Start(engine::ui::Pop(unlocked->Owner().rect, largest));
    });
    EvaluateState();
    EvaluateVisibility();
}

template <class State>
void WorkAreaUI::Show()
{
    states.GetState<State>()->Setup(*workArea);
    states.ChangeState<State>();
}

void WorkAreaUI::EvaluateState()
{
    if (workArea->IsLocked()) {
        Show<WorkAreaLockedStateUI>();
    } else {
        Show<WorkAreaUnlockedStateUI>();
    }
}

void WorkAreaUI::SetWarningStateActive(bool active)
{
    if (active) {
        Show<WorkAreaWarningStateUI>();
    } else {
        EvaluateState();
    }
}

void WorkAreaUI::SetShown(bool to)
{
    shown = to;
    EvaluateVisibility();
}

bool WorkAreaUI::IsBehindLockedFloor() const
{
    return previousWorkArea && previousWorkArea->IsLocked();
}

void WorkAreaUI::EvaluateVisibility()
{
    Owner().SetActive(shown && !hidden.IsHeld() && !IsBehindLockedFloor());
}

} // namespace ui
