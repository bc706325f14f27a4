#include "screens/hud/idle_gain_ui.h"

#include "boosts/income_boost_manager.h"
#include "boosts/production_rate.h"
#include "core/session.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "foundation/text/localization.h"
#include "production/areas/base_work_area.h"
#include "production/mission/mission_events.h"
#include "production/modifiers/hangar_modifiers_manager.h"
#include "screens/hangar/rocket_ui.h"

namespace ui {

REGISTER_COMPONENT(IdleGainUI);

void IdleGainUI::OnCreate()
{
    if (core::GameSession* session = core::GameSession::Current()) {
        for (engine::Event<>* event : {&session->OnSpaceCenterInitialized,
                                       &session->Get<production::MissionEvents>().OnMissionStart}) {
            always += event->Subscribe([this] {
                if (IsRunning()) {
                    Setup();
                }
            });
        }
    }
}

void IdleGainUI::Setup()
{
    subscriptions.Clear();
    const core::HangarSession* hangar = core::HangarSession::Current();
    if (!hangar || !hangar->Find<RocketUI>()) {
        return;
    }
    for (const auto& button : hangar->Get<RocketUI>().WorkAreas()) {
        production::BaseWorkArea& area = button->WorkArea();
        subscriptions += area.OnLevelUpgrade.Subscribe([this](int) {
            if (RefreshIdleGain()) {
                Start(engine::ui::Pop(label->Owner().rect));
            }
        });
        subscriptions += area.OnUnlock.Subscribe([this] { RefreshIdleGain(); });
    }
    const core::GameSession& session = *core::GameSession::Current();
    for (engine::Event<>* event : {&session.Get<boosts::IncomeBoostManager>().OnBoostActivated,
                                   &session.Get<boosts::IncomeBoostManager>().OnBoostExpired}) {
        subscriptions += event->Subscribe([this] { RefreshIdleGain(); });
    }
    // Research and leaders
    for (production::HangarModifiersManager* modifiers :
         {hangar->Info().modifiersManager.get(), session.Find<production::HangarModifiersManager>()}) {
        subscriptions += modifiers->OnChange.Subscribe([this] { RefreshIdleGain(); });
    }
    RefreshIdleGain();
}

bool IdleGainUI::RefreshIdleGain()
{
    const foundation::Number gain =
        boosts::GetProductionPerSecond(core::HangarSession::Current()->Info()) *
        static_cast<double>(core::Get<boosts::IncomeBoostManager>().TotalMultiplier());
    label->SetText(gain.ToNiceString(false, "0.00") + "/" + foundation::Translate("Main/time_format_second"));
    const bool risen = gain > previousIdleGain;
    previousIdleGain = gain;
    return risen;
}

} // namespace ui
