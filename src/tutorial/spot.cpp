#include "tutorial/spot.h"

#include "engine/scene/within.h"
#include "engine/ui/canvas.h"
#include "engine/ui/inspect.h"
#include "engine/ui/pick.h"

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

bool IsSeen(const Spot& spot)
{
    return !engine::ui::FindAll(spot.Path()).empty();
}

bool IsInPicture(const Spot& spot)
{
    return std::ranges::any_of(engine::ui::FindAll(spot.Path()), [](engine::Object* found) {
        const glm::vec2 middle = engine::ui::Describe(*found).place.Centre();
        return engine::ui::PictureBounds().Contains(middle) &&
               engine::IsWithin(engine::ui::Pick(middle), *found);
    });
}

bool CanUse(engine::Object& element)
{
    engine::Object* touched = &element;
    while (touched && !engine::ui::Describe(*touched).touchable) {
        touched = touched->Parent();
    }
    return touched && engine::ui::Describe(*touched).usable;
}

bool CanUseAny(const std::vector<Spot>& spots)
{
    return std::ranges::any_of(spots, [](const Spot& spot) {
        return spot.IsMeant() && std::ranges::any_of(engine::ui::FindAll(spot.Path()),
                                                     [](engine::Object* found) { return CanUse(*found); });
    });
}

} // namespace tutorial
