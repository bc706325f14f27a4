#pragma once

namespace engine {
class Object;
}

namespace production {

class BaseWorkArea;

/// The point in the world over which a work area's button floats, and from where its milestones pay.
engine::Object& UpgradePivot(const BaseWorkArea& area);

} // namespace production
