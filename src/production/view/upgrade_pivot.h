#pragma once

namespace engine {
class Object;
}

namespace production {

class BaseWorkArea;

/// The point in the world over which a work area's button floats.
engine::Object& UpgradePivot(const BaseWorkArea& area);

} // namespace production
