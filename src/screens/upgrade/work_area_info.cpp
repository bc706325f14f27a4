#include "screens/upgrade/work_area_info.h"

#include "economy/game_context.h"
#include "engine/ui/registry.h"
#include "foundation/format/number_format.h"
#include "foundation/text/localization.h"
#include "production/crews/base_work_area.h"
#include "production/crews/bottlenecks.h"
#include "production/mission/mission.h"
#include "ui/looks/item_picture.h"

#include <optional>

namespace ui {

REGISTER_COMPONENT(WorkAreaInfo);

using core::Workstation;
using foundation::Number;
using Look = Statistic::Look;

namespace {

std::string Short(const Number& amount)
{
    return amount.ToNiceString(false, "0.00");
}

std::string Gain(const Number& amount)
{
    return "+" + (amount < Number(1) ? foundation::FormatNumber(amount.ToDouble(), "0.##") : Short(amount));
}

/// Who can't keep up with the others.
const char* LaggardTerm(Workstation station)
{
    switch (station) {
    case Workstation::Deliverer:
        return "Main/upgrade_ui_deliv_lags";
    case Workstation::Elevator:
        return "Main/upgrade_ui_elev_lags";
    default:
        return "Main/upgrade_ui_plat_lags";
    }
}

} // namespace

void WorkAreaInfo::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Production", productionPerSecond);
    parts.Bind("Load", workLoad);
    parts.Bind("Cycle", workCycle);
}

void WorkAreaInfo::Setup(const production::BaseWorkArea& area, int levels)
{
    const int workers = area.WorkerCount();
    const production::WorkAreaBoost& boost = area.WorkAreaBoost();
    const economy::WorkAreaBalance& now = area.Balance();
    const economy::WorkAreaBalance& next = area.GetBalance(area.Level() + levels);
    const int workersThen = workers + next.workerCount - now.workerCount;

    const double boosts = economy::Context().incomeMultiplier();
    const Number production = now.GetTechPerSecond(workers, area.Factors());
    Number gain = next.GetTechPerSecond(workersThen, area.Factors()) - production;
    const std::string second = foundation::Translate("Main/time_format_second");
    const std::string perSecond = "/" + second;
    const std::optional<Workstation> weakest = production::KnownBottleneck(area.Mission());
    const bool isHeldUp = weakest && *weakest != area.Workstation();
    if (weakest && !isHeldUp) {
        gain = area.Mission().bottlenecks->GainFrom(area.Workstation(), gain);
    }
    productionPerSecond->Setup(
        CurrencyPicture(area.Mission().wallet->CurrencyType()),
        foundation::Translate(isHeldUp ? LaggardTerm(*weakest) : "Main/label_production"),
        Short(production * boosts) + perSecond, Gain(gain * boosts));

    const Number capacity = now.GetTotalCapacity(workers);
    workLoad->Setup("crate", foundation::Translate("Main/label_load"), Short(capacity),
                    Gain(next.GetTotalCapacity(workersThen) - capacity));
    workLoad->SetLook(Look::Default);
    for (Statistic* growing : {productionPerSecond.Get(), workLoad.Get()}) {
        growing->SetValueIncreaseActive(!area.IsMaxLevel());
    }

    const economy::WorkAreaFactors& factors = area.Factors();
    const float cycle = now.roundTripTime * factors.tripTime + now.loadTime * factors.loadTime +
                        now.unloadTime * factors.unloadTime;
    workCycle->Setup("cycle", foundation::Translate("Main/label_cycle"),
                     foundation::FormatNumber(cycle, "N1") + second, "");
    workCycle->SetValueIncreaseActive(false);

    const bool isHoldingBack = weakest == area.Workstation() && area.Workstation() != Workstation::Platform;
    productionPerSecond->SetLook(isHoldingBack                                 ? Look::Bottleneck
                                 : boost.IsAnyActiveAffectingTotalProduction() ? Look::Boosted
                                                                               : Look::Default);
    productionPerSecond->SetGainInVain(isHeldUp);
    workCycle->SetLook(boost.IsAnyMoveSpeedBoostActive() || boost.IsAnyWorkBoostActive() ? Look::Boosted
                                                                                         : Look::Default);
}

void WorkAreaInfo::Celebrate() const
{
    productionPerSecond->Celebrate();
    workLoad->Celebrate();
}

} // namespace ui
