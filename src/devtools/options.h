#pragma once

#include "devtools/options/option.h"

namespace engine {
class Control;
}

namespace devtools {

/// Everything that a developer can change in the running game, in the panel's order.
const std::vector<OptionGroup>& AllOptions();

/// Throws an error for people when there is none of that name.
const Option& FindOption(std::string_view name);

/// Changes a number, writes a text, or presses a button, which needs no value. Throws an error for people.
void Apply(const Option& option, const std::string& value);

/// `option NAME [VALUE]`, and `option` alone, which lists them all.
void AddOptionCommand(engine::Control& control);

} // namespace devtools
