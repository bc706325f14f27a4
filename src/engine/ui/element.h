#pragma once

#include "engine/ui/registry.h"
#include "engine/ui/styles.h"

#include <string>
#include <vector>

namespace engine::ui {

/// Sets the attributes on the object, its rectangle and its components. Returns the names that none of them
/// knows; throws TemplateError for a value that doesn't fit.
std::vector<std::string> Dress(Object& element, const Attributes& attributes);

} // namespace engine::ui
