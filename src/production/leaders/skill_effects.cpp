#include "production/leaders/skill_effects.h"

#include "foundation/format/number_format.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace production {

using economy::WorkerBoostEffect;

namespace {

float Percent(float value)
{
    return value * 100;
}
float Same(float value)
{
    return value;
}
// A duration of 0.8 is a speed of 1.25.
float Speed(float value)
{
    return value == 0 ? 0 : std::round(100 / value) / 100;
}

struct EffectTexts {
    WorkerBoostEffect effect;
    const char* term;
    const char* suffix;
    float (*toVisual)(float);
    const char* format;
};

constexpr std::array Texts{
    EffectTexts{WorkerBoostEffect::SoftCurrencyGeneration, "generate_coins", "%", Percent, "#,0"},
    EffectTexts{WorkerBoostEffect::MultiplyOutput, "multiply_output", "x", Same, "0.##"},
    EffectTexts{WorkerBoostEffect::MixedSpeeds, "mixed_speeds", "x", Speed, "0.##"},
    EffectTexts{WorkerBoostEffect::SuperDrops, "super_drops", "x", Same, "0.##"},
};

const EffectTexts* Find(WorkerBoostEffect effect)
{
    const auto* found = std::ranges::find(Texts, effect, &EffectTexts::effect);
    return found == Texts.end() ? nullptr : found;
}

std::string Term(const EffectTexts& texts, const char* part)
{
    return foundation::Translate(std::string("Main/collection_skill_") + texts.term + part);
}

} // namespace

std::string ToLocalizedTitle(WorkerBoostEffect effect)
{
    const EffectTexts* texts = Find(effect);
    return texts ? Term(*texts, "_title") : "";
}

std::string ToLocalizedDescription(WorkerBoostEffect effect, float value)
{
    const EffectTexts* texts = Find(effect);
    return texts ? foundation::FormatText(Term(*texts, "_description"), texts->toVisual(value)) : "";
}

std::string GetSuffix(WorkerBoostEffect effect)
{
    const EffectTexts* texts = Find(effect);
    return texts ? texts->suffix : "";
}

float ToVisualValue(WorkerBoostEffect effect, float value)
{
    const EffectTexts* texts = Find(effect);
    return texts ? texts->toVisual(value) : 0;
}

std::string ToValueString(WorkerBoostEffect effect, float value)
{
    const EffectTexts* texts = Find(effect);
    return texts ? foundation::FormatNumber(texts->toVisual(value), texts->format) : "";
}

std::string ToSuffixedValueString(WorkerBoostEffect effect, float value)
{
    return ToValueString(effect, value) + GetSuffix(effect);
}

std::string ToLocalizedString(core::Workstation workstation)
{
    // By Workstation.
    constexpr std::array terms{"Main/upgrade_ui_plat_title", "Main/upgrade_ui_elev_title",
                               "Main/upgrade_ui_deliv_title"};
    return foundation::Translate(terms[static_cast<std::size_t>(workstation)]);
}

} // namespace production
