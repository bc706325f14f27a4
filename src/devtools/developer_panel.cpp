/*
 * Builds rows and buttons from the option list and passes what is pressed or written there to
 * Apply. OnCreate walks the groups once, and its handlers keep references to options, which live
 * in the static list behind AllOptions. Presses and written values end in Try, which shows the
 * outcome and raises refresh, so that the number fields are read from the game again. A second
 * page shows a snapshot of the kept log.
 */
#include "devtools/developer_panel.h"

#include "devtools/console.h"
#include "devtools/options.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "engine/ui/text_field.h"
#include "ui/hud/persistent_ui.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <exception>

namespace devtools {

REGISTER_COMPONENT(DeveloperPanel);

using engine::ui::Button;
using engine::ui::Templates;
using engine::ui::TextField;

namespace {

std::string Shown(const Number& number)
{
    try {
        // Six significant digits keep the field short; a getter that throws leaves it blank.
        return fmt::format("{:.6g}", number.get());
    } catch (const std::exception&) {
        return {}; // there is no such thing now
    }
}

/// The next round number: 3, 4, … 10, 20, … 100, 200.
double Next(double value, int direction)
{
    // Going down, half is taken off so that a power of ten uses the smaller step: 100 counts as
    // 99.5, has step 10 and goes to 90, while going up it has step 100 and goes to 200. The
    // minimum of 1 keeps zero out of the logarithm.
    const double size = std::max(1.0, std::abs(value) - (direction < 0 ? 0.5 : 0));
    const double step = std::pow(10, std::floor(std::log10(size)));
    // The value is rounded to the step before it moves: 37 has step 10, rounds to 40 and goes up
    // to 50 or down to 30.
    return (std::round(value / step) + direction) * step;
}

} // namespace

void DeveloperPanel::Show()
{
    ui::PersistentUI& hud = *ui::PersistentUI::Current();
    auto* panel = hud.Find<DeveloperPanel>();
    // The panel is made at the first call and found again under the HUD later, so its handlers are
    // installed once.
    if (!panel) {
        panel = Templates::Make("ui/developer/panel", &hud.Overlays(), false).Get<DeveloperPanel>();
    }
    panel->Open();
    constexpr int log = 1;
    panel->pages->SetActiveToggle(log);
    // Called directly so that the log is read anew at each opening.
    panel->ShowPage(log);
}

void DeveloperPanel::Bind(engine::ui::Parts& parts)
{
    parts.Bind("OptionsPage", options);
    parts.Bind("OptionsPage/List", list);
    parts.Bind("ConsolePage", console);
    parts.Bind("ConsolePage/Lines", lines);
    parts.Bind("Answer", answer);
    parts.Bind("Close", closeButton);
    parts.Bind("Pages", pages);
}

void DeveloperPanel::OnCreate()
{
    closeButton->OnClick.Always([this] { Close(); });
    pages->OnToggleChange.Always([this](int page) { ShowPage(page); });
    for (const OptionGroup& group : AllOptions()) {
        AddGroup(group);
    }
}

void DeveloperPanel::OnEnable()
{
    OverlayedCloseableUI::OnEnable();
    // Numbers may have changed in the game while the panel was hidden.
    refresh();
}

void DeveloperPanel::ShowPage(int page)
{
    options->SetActive(page == 0);
    console->Owner().SetActive(page == 1);
    // The text is a copy: lines logged later appear when a page is next chosen.
    lines->SetText(LastLines());
    console->SetNormalizedPosition({0, 0});
}

void DeveloperPanel::AddGroup(const OptionGroup& group)
{
    engine::Object& shown = Templates::Make("ui/developer/group", list.Get());
    shown.Child("Name")->Get<engine::ui::Text>()->SetText(group.name);
    for (const Option& option : group.options) {
        // Actions become buttons; numbers and texts get a row with a field.
        if (!std::holds_alternative<Action>(option.kind)) {
            AddValue(option, *shown.Child("Values"));
            continue;
        }
        engine::Object& button = Templates::Make("ui/developer/action", shown.Child("Actions"));
        button.SetName(std::string(option.name));
        button.Child("Name")->Get<engine::ui::Text>()->SetText(option.name);
        button.Get<Button>()->OnClick.Always([this, &option] { Try(option, ""); });
    }
}

void DeveloperPanel::AddValue(const Option& option, engine::Object& values)
{
    engine::Object& row = Templates::Make("ui/developer/value", &values);
    row.SetName(std::string(option.name));
    row.Child("Name")->Get<engine::ui::Text>()->SetText(option.name);
    auto& field = *row.Child("Value")->Get<TextField>();
    field.OnEnd.Always([this, &option](const std::string& written) {
        // Leaving the field empty changes nothing.
        if (!written.empty()) {
            Try(option, written);
        }
    });
    const auto* number = std::get_if<Number>(&option.kind);
    for (const auto& [name, direction] : {std::pair("Less", -1), std::pair("More", 1)}) {
        engine::Object& button = *row.Child(name);
        // A text has no next value, so its two step buttons are hidden.
        button.SetActive(number != nullptr);
        if (number) {
            button.Get<Button>()->OnClick.Always([this, &option, number, by = direction] {
                // The step is written out as text to pass through the same parsing and range check
                // as a typed number.
                Try(option, fmt::format("{}", Next(number->get(), by)));
            });
        }
    }
    if (number) {
        field.numbers = true;
        refresh.Always([number, &field] { field.SetWritten(Shown(*number)); });
    } else {
        // Neither an action, which AddGroup handles itself, nor a number gets here, so the kind
        // must be Text.
        field.hint = std::get<Text>(option.kind).hint;
        field.Refresh();
    }
}

void DeveloperPanel::Try(const Option& option, const std::string& value)
{
    try {
        Apply(option, value);
        answer->SetText(fmt::format("{} {}", option.name, value));
    } catch (const std::exception& error) {
        answer->SetText(error.what());
    }
    // Also after a failure, so that a refused number gives way to the one in force; and one option
    // may change the numbers of others.
    refresh();
}

} // namespace devtools
