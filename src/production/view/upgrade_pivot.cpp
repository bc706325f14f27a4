#include "production/view/upgrade_pivot.h"

#include "engine/scene/object.h"
#include "production/crews/base_work_area.h"

#include <array>

namespace production {

namespace {

constexpr const char* Name = "UpgradePivot";

// By Workstation, from the work area's own place. The elevator's stands beside the first ceiling, clear of
// the buttons of the storeys and of what lies on the first one's shelf.
constexpr std::array Offsets{glm::vec3{-0.5f, 3.3f, -1.5f}, glm::vec3{0.05f, 4.3f, -1.5f},
                             glm::vec3{-0.5f, 3.3f, -1.5f}};

} // namespace

engine::Object& UpgradePivot(const BaseWorkArea& area)
{
    if (engine::Object* known = area.Owner().Child(Name)) {
        return *known;
    }
    engine::Object& pivot = engine::Object::Create(Name, &area.Owner());
    pivot.SetPosition(Offsets[static_cast<std::size_t>(area.Workstation())]);
    return pivot;
}

} // namespace production
