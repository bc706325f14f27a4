/*
 * Puts a tutorial sequence's progress into one line of text, with its id as a number.
 */
#include "core/save/tutorial_models.h"

#include <fmt/format.h>

namespace core {

std::string TutorialSequenceModel::ToString() const
{
    return fmt::format("Id={}, step={}, substep={}, completed={}", static_cast<int>(sequenceId),
                       lastCompletedStep, currentSubStep, completed ? "True" : "False");
}

} // namespace core
