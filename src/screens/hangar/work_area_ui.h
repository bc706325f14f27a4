#pragma once

#include "engine/base/lock.h"
#include "engine/ui/anchors.h"
#include "foundation/state/manual_state_machine.h"
#include "screens/hangar/work_area_states.h"

namespace ui {

/// The button that floats over a work area.
class WorkAreaUI : public engine::Component {
public:
    /// The player wants to see the area's upgrades.
    engine::Event<production::BaseWorkArea&> OnClickUpgrade;
    /// Out of sight while somebody holds one.
    engine::LockSet hidden;

    void Bind(engine::ui::Parts& parts);
    void Setup(production::BaseWorkArea& area);

    production::BaseWorkArea& WorkArea() const { return *workArea; }
    void OnClick() { OnClickUpgrade(*workArea); }

    /// Shown, unless the floor below has to be opened first.
    void SetShown(bool to);
    bool Interactable() const { return states.ActiveState()->Interactable(); }
    void SetInteractable(bool to) { states.ActiveState()->SetInteractable(to); }

    WorkAreaStateUI* ActiveState() const { return states.ActiveState(); }
    WorkAreaLockedStateUI& Locked() const { return *locked; }
    WorkAreaUnlockedStateUI& Unlocked() const { return *unlocked; }
    WorkAreaWarningStateUI& Warning() const { return *warning; }

    /// Back to the look that fits the work area, after an incident.
    void EvaluateState();
    void SetWarningStateActive(bool active);

private:
    template <class State>
    void Show();
    bool IsBehindLockedFloor() const;
    void EvaluateVisibility();

    engine::Ref<production::BaseWorkArea> workArea;
    engine::Ref<production::BaseWorkArea> previousWorkArea;
    engine::Ref<WorkAreaLockedStateUI> locked;
    engine::Ref<WorkAreaUnlockedStateUI> unlocked;
    engine::Ref<WorkAreaWarningStateUI> warning;
    foundation::ManualStateMachine<WorkAreaStateUI> states;
    bool shown = true;
};

} // namespace ui
