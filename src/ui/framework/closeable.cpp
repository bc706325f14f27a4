#include "ui/framework/closeable.h"

#include "engine/app/application.h"
#include "engine/ui/motion.h"
#include "engine/ui/rect.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/framework/black_overlay_manager.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/persistent_ui.h"

namespace ui {

void CloseableUI::OnEnable()
{
    if (CloseableUIManager* stack = CloseableUIManager::Current()) {
        stack->Open(*this);
    }
    PlaySound(Sound::ShowPopup);
    OnOpen();
}

void CloseableUI::Close()
{
    if (IsRunning()) {
        PlaySound(Sound::ClosePopup);
    }
    SilentClose();
}

void CloseableUI::SilentClose()
{
    if (CloseableUIManager* stack = CloseableUIManager::Current()) {
        stack->Close(*this, closeEverythingOnTop);
    }
}

void CloseableUI::OnClosed()
{
    Owner().SetActive(false);
    OnClose(*this);
}

void CloseableUI::OnDestroy()
{
    if (!engine::Application::IsQuitting()) {
        SilentClose();
    }
}

void OverlayedCloseableUI::Open(bool enableOverlayClose)
{
    if (!Owner().IsActive()) {
        Owner().SetActive(true);
        Start(engine::ui::OpenPopup(Owner().rect));
    }
    if (BlackOverlayManager* overlay = BlackOverlayManager::Current()) {
        overlay->EnableOverlay(*this, enableOverlayClose);
    }
}

namespace {
engine::Ref<BaseFullscreenUI> openPanel;
}

BaseFullscreenUI* BaseFullscreenUI::CurrentOpenUI()
{
    return openPanel.Get();
}

void BaseFullscreenUI::Open()
{
    Owner().SetActive(true);
    openPanel = this;
}

void BaseFullscreenUI::OnEnable()
{
    CloseableUI::OnEnable();
    SetCameraActive(false);
}

void BaseFullscreenUI::OnClosed()
{
    openPanel = nullptr;
    SetCameraActive(true);
    CloseableUI::OnClosed();
}

void BaseFullscreenUI::SetCameraActive(bool active)
{
    if (PersistentUI* hud = PersistentUI::Current()) {
        hud->SetWorldVisible(active);
    }
}

void BaseFullscreenUI::SetVisibility(bool visible)
{
    Owner().rect->SetAlpha(visible ? 1 : 0);
}

} // namespace ui
