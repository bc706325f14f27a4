#pragma once

#include "engine/ui/bar.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"

namespace ui {

/// A bar that counts towards a goal, and turns gold when it gets there.
class ProgressUI : public engine::Component {
public:
    void SetProgress(int current, int goal);

    void Bind(engine::ui::Parts& parts);

private:
    engine::Ref<engine::ui::Text> text;
    engine::Ref<engine::Object> full;
};

} // namespace ui
