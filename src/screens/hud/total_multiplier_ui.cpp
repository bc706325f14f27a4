#include "screens/hud/total_multiplier_ui.h"

#include "boosts/income_boost_manager.h"
#include "core/session.h"
#include "engine/ui/registry.h"
#include "foundation/format/number_format.h"

namespace ui {

REGISTER_COMPONENT(TotalMultiplierUI);

void TotalMultiplierUI::OnCreate()
{
    if (core::GameSession* session = core::GameSession::Current()) {
        for (engine::Event<>* event : {&session->OnSpaceCenterInitialized,
                                       &session->Get<boosts::IncomeBoostManager>().OnBoostActivated,
                                       &session->Get<boosts::IncomeBoostManager>().OnBoostExpired}) {
            subscriptions += event->Subscribe([this] { Refresh(); });
        }
    }
}

void TotalMultiplierUI::Refresh() const
{
    if (const core::GameSession* session = core::GameSession::Current()) {
        const auto factor = session->Get<boosts::IncomeBoostManager>().TotalMultiplier();
        text->SetText(foundation::FormatNumber(factor) + "x");
    }
}

} // namespace ui
