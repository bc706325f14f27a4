#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "ui/widgets/tooltip.h"

namespace ui {

class SeasonPrize;

/// Tells what the prizes around it are, each when it is touched. Needs a <PrizeBubble name="Bubble"/>.
class PrizeTip final : public Tooltip {
public:
    /// Once for each prize.
    void Serve(const SeasonPrize& prize);

    void Bind(engine::ui::Parts& parts);

private:
    void Explain(const SeasonPrize& prize);

    engine::Ref<engine::Object> bubble;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::ui::Text> description;
};

} // namespace ui
