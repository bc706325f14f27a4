#pragma once

#include "engine/ui/rect.h"

namespace ui {

/// Shows the first of the elements below it in a row around its middle.
class HorizontalCenteredLayoutGroup : public engine::Component {
public:
    float paddingX = 0; // hundredths of its own width's share

    /// Once, with those that are active; later changes are told to UpdateLayout.
    void OnCreate() override;
    void UpdateLayout(int enabledCount);

private:
    bool set = false;
};

/// Arranges everything below the object once more, and then never again.
void ResetLayout(engine::Object& object, bool includeInactive);

} // namespace ui
