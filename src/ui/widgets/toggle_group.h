#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "engine/ui/button.h"

#include <string>
#include <vector>

namespace ui {

/// One of the buttons below it is chosen at any time: tabs, amounts, languages.
class ToggleGroup : public engine::Component {
public:
    /// The player has chosen another one; with its place in the row.
    engine::Event<int> OnToggleChange;

    // Styles of the chosen button and of the others.
    std::string on = "pageTabOn";
    std::string off = "pageTab";
    int active = 0;
    /// The element, beside the group, of whose children one is shown for each button.
    std::string shows;

    static void Describe(auto& self, auto& fields)
    {
        fields("on", self.on);
        fields("off", self.off);
        fields("chosen", self.active);
        fields("shows", self.shows);
    }

    int ActiveToggle() const { return active; }
    engine::ui::Button& Toggle(int index) const { return *buttons.at(static_cast<std::size_t>(index)); }
    /// By code, without the event.
    void SetActiveToggle(int index);

    void OnCreate() override;

private:
    std::vector<engine::Ref<engine::ui::Button>> buttons;
    engine::RoutineHandle changing;
};

} // namespace ui
