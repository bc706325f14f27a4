#include "ui/framework/closeable.h"

#include "engine/app/application.h"
#include "engine/scene/now.h"
#include "engine/ui/motion.h"
#include "engine/ui/rect.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/framework/black_overlay_manager.h"
#include "ui/framework/closeable_ui_manager.h"

#include <utility>

namespace ui {

void CloseableUI::OnEnable()
{
    if (CloseableUIManager* stack = CloseableUIManager::Current()) {
        if (stack->Holds(*this)) {
            return;
        }
        stack->Open(*this);
    }
    PlaySound(Sound::ShowPopup);
    OnOpen();
    if (IsRunning()) { // nobody has closed it at once
        Appear();
    }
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
    Disappear();
    OnClose(*this);
}

void CloseableUI::OnDestroy()
{
    if (engine::Application::IsQuitting()) {
        return;
    }
    SilentClose();
    // It is gone now, also when it or one on top of it can't be closed.
    if (CloseableUIManager* stack = CloseableUIManager::Current()) {
        stack->Forget(*this);
    }
    if (BlackOverlayManager* overlay = BlackOverlayManager::Current()) {
        overlay->Forget(*this);
    }
}

void OverlayedCloseableUI::Open(bool enableOverlayClose)
{
    if (isLeaving) {
        Owner().SetActive(false);
    }
    Owner().SetActive(true);
    if (BlackOverlayManager* overlay = BlackOverlayManager::Current()) {
        overlay->EnableOverlay(*this, enableOverlayClose);
    }
}

void OverlayedCloseableUI::Appear()
{
    opened = engine::RealNow();
    Start(Arrive());
}

bool OverlayedCloseableUI::WasSeen() const
{
    constexpr double tooSoon = 0.3;
    return engine::RealNow() - opened > tooSoon;
}

void OverlayedCloseableUI::OnDisable()
{
    // A movement may have been cut short.
    const bool wasLeaving = std::exchange(isLeaving, false);
    engine::ui::Rect& rect = *Owner().rect;
    rect.SetInteractable(true);
    rect.SetAlpha(1);
    rect.SetScale(1);
    rect.SetLift(0);
    if (wasLeaving && Owner().IsActiveSelf()) {
        // The whole HUD was hidden: it mustn't come back with it.
        Owner().SetActive(false);
        OnLeft();
    }
}

void OverlayedCloseableUI::Disappear()
{
    if (!IsRunning()) {
        Owner().SetActive(false);
        OnLeft();
        return;
    }
    isLeaving = true;
    Owner().rect->SetInteractable(false);
    Start([this]() -> engine::Routine {
        co_await Leave();
        Owner().SetActive(false);
        OnLeft();
    });
}

engine::Routine OverlayedCloseableUI::Arrive()
{
    return engine::ui::OpenPopup(Owner().rect);
}

engine::Routine OverlayedCloseableUI::Leave()
{
    return engine::ui::ClosePopup(Owner().rect);
}

} // namespace ui
