#include "engine/ui/parts.h"

namespace engine::ui {

void Parts::Fail(std::string_view name, bool isOfAnotherKind) const
{
    throw TemplateError(user + " needs a part named \"" + std::string(name) + "\"" +
                        (isOfAnotherKind ? ", and the one there is of another kind" : ""));
}

} // namespace engine::ui
