#pragma once

#include "core/save/tutorial_models.h"

#include <string>
#include <vector>

namespace tutorial {

/// Whether the remote values leave the step out.
bool IsSkipped(core::TutorialStepId step);
/// What is shown one after the other; the text has a form feed between them, or a
/// backslash and an f.
std::vector<std::string> Pages(const std::string& text);
/// The pages of a line, without those that the remote values leave out.
std::vector<std::string> PagesOf(core::TutorialStepId step, const std::string& term);

} // namespace tutorial
