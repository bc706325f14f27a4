#pragma once

#include "ui/widgets/cyclic_selection_ui.h"

namespace production {
class BaseWorkArea;
}

namespace ui {

/// Leads from one open work area to the next, with a dot for each that there is.
class WorkAreaSwitcher : public CyclicSelectionUI<production::BaseWorkArea*> {
public:
    void Bind(engine::ui::Parts& parts);
    /// Before that there is only the one that is shown.
    void Show(production::BaseWorkArea& area);

private:
    void ShowDots(const production::BaseWorkArea& chosen) const;

    engine::Ref<engine::Object> dots;
};

} // namespace ui
