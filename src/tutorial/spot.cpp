#include "tutorial/spot.h"

#include "engine/ui/inspect.h"

#include <algorithm>
#include <utility>

namespace tutorial {

namespace {

std::vector<std::string>& Known()
{
    static std::vector<std::string> paths;
    return paths;
}

} // namespace

Spot::Spot(const char* itsPath) : path(itsPath)
{
    Known().push_back(path);
}

const std::vector<std::string>& Spot::All()
{
    return Known();
}

Spot Spot::For(std::string_view name) const
{
    Spot named = *this;
    named.path.replace(path.find("{}"), 2, name);
    return named;
}

Spot Spot::When(Condition holds) const
{
    Spot limited = *this;
    limited.condition = std::move(holds);
    return limited;
}

bool CanUseAny(const std::vector<Spot>& spots)
{
    return std::ranges::any_of(spots, [](const Spot& spot) {
        return spot.IsMeant() &&
               std::ranges::any_of(engine::ui::FindAll(spot.Path()),
                                   [](engine::Object* found) { return engine::ui::Describe(*found).usable; });
    });
}

} // namespace tutorial
