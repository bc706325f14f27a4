#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

#include <string_view>

namespace ui {

/// A row of statistics: what it is, how much it is now, and what it gains.
class Statistic : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);

    void Setup(std::string_view icon, std::string_view label, std::string_view value,
               std::string_view increase);
    void UpdateCurrentValue(std::string_view text) { value->SetText(text); }
    void UpdateIncreaseValue(std::string_view text) { increase->SetText(text); }
    void SetValueIncreaseActive(bool active) { increase->Owner().SetActive(active); }

    enum class Look { Default, Boosted, Bottleneck };
    void SetLook(Look look);
    /// The gain is real, and nobody notices it: the label tells why.
    void SetGainInVain(bool to);

    /// The value has just become better: it pops and lights up green once.
    void Celebrate();

private:
    engine::Routine LightUp();

    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> label;
    engine::Ref<engine::ui::Text> value;
    engine::Ref<engine::ui::Text> increase;
    engine::RoutineHandle celebration;
};

} // namespace ui
