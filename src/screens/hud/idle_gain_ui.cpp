#include "screens/hud/idle_gain_ui.h"

#include "boosts/income_boost_manager.h"
#include "boosts/production_rate.h"
#include "core/session.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "foundation/text/localization.h"
#include "production/crews/base_work_area.h"
#include "production/leaders/leader_manager.h"
#include "production/mission/hangar.h"
#include "production/mission/hangar_modifiers_manager.h"
#include "production/mission/mission_events.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(IdleGainUI);

void IdleGainUI::OnCreate()
{
    core::GameSession* session = core::GameSession::Current();
    if (!session) {
        return;
    }
    auto& missions = session->Get<production::MissionEvents>();
    subscriptions += missions.OnMissionStart.Subscribe([this] { FollowHangar(); });
    subscriptions += missions.OnWorkAreaUnlocked.Subscribe([this](production::BaseWorkArea&) { Refresh(); });
    subscriptions += missions.OnWorkAreaUpgraded.Subscribe([this](production::BaseWorkArea&, int levels) {
        if (levels != 0 && Refresh()) {
            Start(engine::ui::Pop(label->Owner().rect));
        }
    });
    auto& boosts = session->Get<boosts::IncomeBoostManager>();
    for (engine::Event<>* event : {&boosts.OnBoostActivated, &boosts.OnBoostExpired,
                                   &session->Get<production::HangarModifiersManager>().OnChange}) {
        subscriptions += event->Subscribe([this] { Refresh(); });
    }
    auto& leaders = session->Get<production::SuperWorkerManager>();
    for (auto* event : {&leaders.OnSuperWorkerBoostStart, &leaders.OnSuperWorkerBoostEnd}) {
        subscriptions += event->Subscribe([this](production::SuperWorker&) { Refresh(); });
    }
}

void IdleGainUI::OnEnable()
{
    FollowHangar();
    Start(KeepUp());
}

void IdleGainUI::FollowHangar()
{
    if (core::HangarSession::Current()) {
        ofHangar = production::Hangar::Current().modifiersManager->OnChange.Subscribe([this] { Refresh(); });
        Refresh();
    }
}

// Goods pile up and are worked off, and incidents come and go.
engine::Routine IdleGainUI::KeepUp()
{
    for (;;) {
        co_await engine::Seconds{1};
        Refresh();
    }
}

bool IdleGainUI::Refresh()
{
    const core::HangarSession* hangar = core::HangarSession::Current();
    if (!hangar) {
        return false;
    }
    const foundation::Number before = std::exchange(gain, boosts::GetIncomePerSecond(hangar->Info()));
    label->SetText(gain.ToNiceString(false, "0.00") + "/" + foundation::Translate("Main/time_format_second"));
    return gain > before;
}

} // namespace ui
