#include "ui/widgets/price_look.h"

#include "engine/ui/styles.h"

namespace ui {

void SetPayable(engine::ui::Button& button, bool payable, std::string_view colour)
{
    if (payable != button.IsInteractable()) {
        button.SetInteractable(payable);
        engine::ui::ApplyStyle(button.Owner(), payable ? colour : "grey");
    }
}

} // namespace ui
