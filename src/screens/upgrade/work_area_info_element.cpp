#include "screens/upgrade/work_area_info_element.h"

#include "engine/ui/registry.h"
#include "engine/ui/styles.h"

#include <array>

namespace ui {

REGISTER_COMPONENT(WorkAreaInfoElement);

void WorkAreaInfoElement::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Icon", icon);
    parts.Bind("Title", label);
    parts.Bind("Value", value);
    parts.Bind("Increase", increase);
}

void WorkAreaInfoElement::Setup(std::string_view picture, std::string_view title, std::string_view now,
                                std::string_view gain)
{
    icon->SetSource(std::string(picture));
    label->SetText(title);
    UpdateCurrentValue(now);
    UpdateIncreaseValue(gain);
}

void WorkAreaInfoElement::SetLook(Look look)
{
    constexpr std::array styles{"statDefault", "statBoosted", "statBottleneck"};
    for (engine::ui::Text* text : {label.Get(), value.Get()}) {
        engine::ui::ApplyStyle(text->Owner(), styles[static_cast<std::size_t>(look)]);
    }
}

} // namespace ui
