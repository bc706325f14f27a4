#include "production/research/research.h"

#include "economy/balance/balance_of.h"
#include "foundation/format/number_format.h"
#include "foundation/format/value_format.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "foundation/text/time_format.h"

#include <algorithm>
#include <cmath>

namespace production {

using core::CurrencyType;
using core::HangarId;
using core::ResearchId;
using foundation::Number;

namespace {

std::string Format(ResearchId id, float bonus)
{
    switch (id) {
    case ResearchId::DogTricks:
        return foundation::TimeFormatter::FormatSingleUnit(static_cast<double>(bonus));
    case ResearchId::DogTreats:
    case ResearchId::OfflineEfficiency:
    case ResearchId::HighTorque:
        return foundation::FormatNumber(bonus, "0.##") + "x"; // some add less than one
    default:
        return foundation::NumberFormatter::ToPercentString(bonus);
    }
}

} // namespace

float Research::Bonus() const
{
    return row.bonusIncreasePerLevel * static_cast<float>(std::clamp(Level(), 0, row.maximumResearchAmount));
}

economy::Currency Research::Price() const
{
    if (row.currencyType != CurrencyType::Soft) {
        return {Number(row.baseCost + row.costIncreasePerLevel * Level()), row.currencyType};
    }
    const Number price = Number(row.baseCost) * std::pow(row.costIncreasePerLevel, Level());
    if (hangar == HangarId::Invalid) {
        return {price, CurrencyType::Soft};
    }
    return {price * economy::BalanceOf(hangar).GetGameBalance(hangar, 0).researchCostFactor,
            hangar.IsSeasonal() ? CurrencyType::SeasonSoft : CurrencyType::Soft};
}

std::string Research::BonusText() const
{
    return Format(Id(), Bonus());
}

std::string Research::EffectText() const
{
    return foundation::FormatText(foundation::Translate(row.effectDescription),
                                  Format(Id(), row.bonusIncreasePerLevel));
}

} // namespace production
