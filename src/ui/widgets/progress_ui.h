#pragma once

#include "engine/ui/bar.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"

#include <string_view>

namespace ui {

/// A bar that counts towards a goal, and turns gold when it gets there.
class ProgressUI : public engine::Component {
public:
    void SetProgress(int current, int goal);
    /// There is no further goal.
    void SetMaximum(std::string_view words);

    void Bind(engine::ui::Parts& parts);

private:
    void SetLook(bool isGold, bool hasArrow);

    engine::Ref<engine::ui::Text> text;
    engine::Ref<engine::Object> full;
    bool gold = false;
};

} // namespace ui
