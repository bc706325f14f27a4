#pragma once

#include "engine/ui/rect.h"
#include "engine/ui/touch.h"

namespace ui {

/// Opens the links of the text beside it: <link="https://…">.
class HyperlinkListener : public engine::ui::Part, public engine::input::TouchHandler {
public:
    bool CatchesTouch() const override { return true; }
    void OnTap(engine::input::Touch& touch) override;
};

} // namespace ui
