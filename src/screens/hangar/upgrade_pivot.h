#pragma once

namespace engine {
class Object;
}

namespace production {
class BaseWorkArea;
}

namespace ui {

/// The point in the world over which a work area's button floats.
engine::Object& UpgradePivot(const production::BaseWorkArea& area);

} // namespace ui
