#include "screens/hangar/rocket_ui.h"

#include "core/session.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"
#include "production/rocket/payload.h"
#include "screens/hangar/payload_ui.h"
#include "screens/leaders/leader_in_hangar.h"
#include "screens/upgrade/upgrade_ui.h"
#include "ui/hud/persistent_ui.h"

namespace ui {

REGISTER_COMPONENT(RocketUI);

void RocketUI::Setup(production::Mission& mission)
{
    core::HangarSession::Current()->Put(this);
    for (production::BaseWorkArea* area : production::WorkAreasOf(mission)) {
        CreateWorkAreaUI(*area);
    }
    if (!mission.info->HangarId().IsSeasonal()) {
        resources = engine::ui::Templates::Make("ui/hangar/payload_resources", &Owner())
                        .Get<PayloadResourcesIndicatorUI>();
        resources->Setup(mission);
    }
    if (mission.payload) {
        engine::ui::Templates::Make("ui/hangar/payload", &Owner())
            .Get<PayloadUI>()
            ->Setup(mission, *mission.payload);
    }
    MakeLeaderUI(Owner(), mission);
    if (const PersistentUI* hud = PersistentUI::Current()) {
        MakeRoomFor(*hud->Find<UpgradeUI>());
    }
    const engine::Ref view = core::Get<production::HangarCameraManager>();
    onScreen = Worlds::Enter(Backdrop::Hangar, &view->Camera(), [this, view](bool visible) {
        if (view) {
            view->SetRocketUICameraEnabled(visible);
        }
        Owner().SetActive(visible);
    });
}

void RocketUI::OnDestroy()
{
    onScreen.End();
    // The next mission's is there before this one goes.
    if (core::HangarSession* hangar = core::HangarSession::Current();
        hangar && hangar->Find<RocketUI>() == this) {
        hangar->TakeAway<RocketUI>();
    }
}

bool RocketUI::WantsDrag(const engine::input::Touch& touch) const
{
    const auto* repeater = touch.pressed ? touch.pressed->Get<ButtonClickRepeater>() : nullptr;
    return !repeater || !repeater->IsRepeating();
}

void RocketUI::OnBeginDrag(engine::input::Touch& touch)
{
    core::Get<production::HangarCameraManager>().Drag().TakeOver(touch);
}

void RocketUI::CreateWorkAreaUI(production::BaseWorkArea& area)
{
    auto& button = *engine::ui::Templates::Make("ui/hangar/work_area", &Owner()).Get<WorkAreaUI>();
    button.Setup(area);
    button.OnClickUpgrade.Always([this](production::BaseWorkArea& wanted) { ShowUpgradeUI(wanted); });
    workAreas.emplace_back(&button);
}

WorkAreaUI* RocketUI::Find(const production::BaseWorkArea& area) const
{
    for (const auto& button : workAreas) {
        if (button && &button->WorkArea() == &area) {
            return button.Get();
        }
    }
    return nullptr;
}

void RocketUI::SetWorkAreaActive(bool active)
{
    for (const auto& button : workAreas) {
        if (button) {
            button->SetShown(active);
        }
    }
}

void RocketUI::PrepareToLaunch()
{
    SetWorkAreaActive(false);
    if (resources) {
        resources->Owner().SetActive(false);
    }
    SetVisible(false);
}

// The panel shows the hangar itself.
void RocketUI::MakeRoomFor(UpgradeUI& panel)
{
    subscriptions += panel.OnOpen.Subscribe([this] { SetVisible(false); });
    subscriptions += panel.OnClose.Subscribe([this](Closeable&) { SetVisible(true); });
}

void RocketUI::SetVisible(bool visible)
{
    fading.Stop();
    fading = Start(engine::ui::Fade(Owner().rect, visible ? 1 : 0, 0.16));
}

void RocketUI::ShowUpgradeUI(production::BaseWorkArea& area) const
{
    if (const PersistentUI* hud = PersistentUI::Current()) {
        auto& panel = *hud->Find<UpgradeUI>();
        panel.Setup(area);
        panel.Open();
    }
}

} // namespace ui
