#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/text.h"

namespace ui {

/// The factor of all boosts together.
class TotalMultiplierUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts) { parts.Bind("Factor", text); }
    void OnCreate() override;
    void OnStart() override { Refresh(); }
    void Refresh() const;

private:
    engine::Ref<engine::ui::Text> text;
};

} // namespace ui
