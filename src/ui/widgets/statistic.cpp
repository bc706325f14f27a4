#include "ui/widgets/statistic.h"

#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"

#include <array>
#include <cmath>

namespace ui {

REGISTER_COMPONENT(Statistic);

void Statistic::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Icon", icon);
    parts.Bind("Title", label);
    parts.Bind("Value", value);
    parts.Bind("Increase", increase);
}

void Statistic::Setup(std::string_view picture, std::string_view title, std::string_view now,
                      std::string_view gain)
{
    icon->SetSource(std::string(picture));
    label->SetText(title);
    UpdateCurrentValue(now);
    UpdateIncreaseValue(gain);
}

void Statistic::SetLook(Look look)
{
    constexpr std::array styles{"statDefault", "statBoosted", "statBottleneck"};
    for (engine::ui::Text* text : {label.Get(), value.Get()}) {
        engine::ui::ApplyStyle(text->Owner(), styles[static_cast<std::size_t>(look)]);
    }
}

void Statistic::SetGainInVain(bool to)
{
    if (to) {
        engine::ui::ApplyStyle(label->Owner(), "statBottleneck");
    }
    engine::ui::ApplyStyle(increase->Owner(), to ? "statVain" : "statGain");
}

void Statistic::Celebrate()
{
    celebration.Stop();
    celebration = Start(LightUp());
}

engine::Routine Statistic::LightUp()
{
    constexpr float largest = 1.15f;
    constexpr double fadeSeconds = 0.35;
    const engine::Colour usual = value->colour;
    const engine::Colour green = increase->colour;
    value->SetColour(green);
    co_await engine::ui::Pop(value->Area(), largest);
    co_await engine::During{fadeSeconds, [&](float share) {
                                value->SetColour({std::lerp(green.r, usual.r, share),
                                                  std::lerp(green.g, usual.g, share),
                                                  std::lerp(green.b, usual.b, share), usual.a});
                            }};
}

} // namespace ui
