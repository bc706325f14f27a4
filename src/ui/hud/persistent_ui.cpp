#include "ui/hud/persistent_ui.h"

#include "core/session.h"
#include "engine/ui/registry.h"
#include "production/camera/hangar_camera_manager.h"
#include "services/play_statistics.h"

namespace ui {

REGISTER_COMPONENT(PersistentUI);

PersistentUI* PersistentUI::Current()
{
    const core::GameSession* session = core::GameSession::Current();
    return session ? session->persistentUI : nullptr;
}

void PersistentUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Header", header);
    parts.Bind("Footer", footer);
    parts.Bind("Body", body);
    parts.Bind("RocketUIPopups", rocketUIPopups);
    parts.Bind("Popups", popups);
    parts.Bind("Modals", modals);
    parts.Bind("Overlays", overlays);
    parts.Bind("BlackOverlay", blackOverlay);
}

void PersistentUI::Initialize()
{
    subscriptions += core::ApplicationSession::Current()->OnPause.Subscribe(
        [](bool) { core::GameSession::Current()->playStatistics->ResetSessionTime(); });
}

void PersistentUI::SetElementsActive(bool active)
{
    for (const engine::Ref<engine::Object>& container : {header, footer, body}) {
        container->SetActive(active);
    }
}

void PersistentUI::SetWorldVisible(bool visible)
{
    if (core::HangarSession* hangar = core::HangarSession::Current(); hangar && hangar->cameraManager) {
        hangar->cameraManager->SetRocketUICameraEnabled(visible);
    }
    body->SetActive(visible);
}

} // namespace ui
