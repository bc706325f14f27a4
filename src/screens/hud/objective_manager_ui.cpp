#include "screens/hud/objective_manager_ui.h"

#include "core/game_info.h"
#include "core/session.h"
#include "engine/animation/easing.h"
#include "engine/ui/registry.h"
#include "production/mission/mission_events.h"
#include "production/mission/objective_manager.h"
#include "screens/hangar/rocket_ui.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/hud/news_place.h"
#include "ui/hud/persistent_ui.h"

namespace ui {

REGISTER_COMPONENT(ObjectiveManagerUI);

using core::ObjectiveStateEnum;

namespace {

/// A season's rocket doesn't: its floors have paid.
bool BringsChest()
{
    const core::HangarSession* hangar = core::HangarSession::Current();
    return hangar && !hangar->Info().HangarId().IsSeasonal();
}

} // namespace

void ObjectiveManagerUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("TechGoal", goal);
    parts.Bind("Launch", launch);
    parts.Bind("LaunchRewards", rewards);
}

void ObjectiveManagerUI::OnCreate()
{
    launch->OnClick.Always([this] { Launch(); });
    if (core::GameSession* session = core::GameSession::Current()) {
        subscriptions += session->Get<production::MissionEvents>().OnObjectiveStart.Subscribe(
            [this](ObjectiveStateEnum state) { Show(state); });
    }
}

void ObjectiveManagerUI::OnEnable()
{
    if (const auto* objectives = core::Find<production::ObjectiveManager>()) {
        Show(objectives->CurrentState());
    }
}

void ObjectiveManagerUI::Show(ObjectiveStateEnum state)
{
    const bool launches = state == ObjectiveStateEnum::RocketLaunchObjectiveState;
    goal->Owner().SetActive(state != ObjectiveStateEnum::MissionEndObjectiveState);
    const bool isNew = launches && IsRunning() && !launch->Owner().IsActiveSelf();
    launch->Owner().SetActive(launches);
    launch->Area().SetLift(0);
    const PersistentUI* hud = PersistentUI::Current();
    noseInSight =
        launches && IsRunning() && hud ? hud->Toasts().Get<NewsPlace>()->KeepFree() : engine::Lock();
    rewards->SetActive(launches && BringsChest());
    if (isNew) {
        arriving.Stop();
        arriving = Start(OfferLaunch());
    }
}

// The button drops out of the header.
engine::Routine ObjectiveManagerUI::OfferLaunch()
{
    constexpr float height = 200;
    co_await engine::During{
        0.35, [this](float share) { launch->Area().SetLift(height * (1 - engine::ease::OutBack(share))); }};
}

void ObjectiveManagerUI::Launch() const
{
    const core::HangarSession& hangar = *core::HangarSession::Current();
    PersistentUI::Current()->PrepareToLaunch();
    hangar.Get<RocketUI>().PrepareToLaunch();
    hangar.Get<production::ObjectiveManager>().CompleteLaunch();
}

} // namespace ui
