#include "ui/framework/black_overlay_manager.h"

#include "boosts/actors/actor.h"
#include "engine/scene/object.h"
#include "engine/ui/box.h"
#include "engine/ui/canvas.h"
#include "engine/ui/collider.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/swipe.h"
#include "ui/framework/closeable_ui_manager.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(BlackOverlayManager);

namespace {
BlackOverlayManager* current = nullptr;
}

BlackOverlayManager* BlackOverlayManager::Current()
{
    return current;
}

void BlackOverlayManager::OnCreate()
{
    current = this;
    overlay->Owner().SetActive(false);
    subscriptions += overlay->OnClick.Subscribe([this] {
        if (!engine::input::Swipe::EndedNow() && !HandOnTap()) {
            CloseableUIManager::Current()->Close();
        }
    });
}

// Beside a panel that doesn't dim the game the player sees who comes by, and taps him before he is gone.
bool BlackOverlayManager::HandOnTap() const
{
    for (engine::input::Touch touch : engine::input::Touches::Get().All()) {
        const bool isTap = !isDimmed && touch.phase == engine::input::Phase::Ended;
        const engine::Object* thing = isTap ? engine::input::Collider::Pick(touch.at) : nullptr;
        if (auto* visitor = thing ? thing->Get<boosts::Actor>() : nullptr) {
            visitor->OnTap(touch);
            return true;
        }
    }
    return false;
}

void BlackOverlayManager::OnDestroy()
{
    current = nullptr;
}

void BlackOverlayManager::EnableOverlay(OverlayedCloseableUI& popup, bool closesOnTap)
{
    std::erase_if(popups, [&](const Shown& shown) { return shown.popup.Get() == &popup; });
    popups.push_back(
        {&popup, closesOnTap, popup.OnClose.Subscribe([this](Closeable& closed) { Forget(closed); })});
    Reposition();
}

void BlackOverlayManager::Forget(const Closeable& closed)
{
    std::erase_if(popups, [&](const Shown& shown) { return shown.popup.Get() == &closed; });
    Reposition();
}

void BlackOverlayManager::Reposition()
{
    std::erase_if(popups, [](const Shown& shown) { return !shown.popup; });
    // Fingers reach through it as soon as nothing is open any more.
    overlay->SetEnabled(!popups.empty());
    overlay->Owner().Get<engine::ui::Box>()->touch = !popups.empty();
    if (popups.empty()) {
        Dim(0);
        return;
    }
    const Shown* uppermost = &popups.front();
    for (const Shown& shown : popups) {
        if (!engine::ui::IsDrawnAbove(uppermost->popup->Owner(), shown.popup->Owner())) {
            uppermost = &shown;
        }
    }
    const Shown& top = *uppermost;
    const float alpha = overlay->Owner().IsActiveSelf() ? overlay->Area().Alpha() : 0;
    overlay->SetInteractable(top.closesOnTap);
    overlay->Area().SetAlpha(alpha);
    engine::Object& popup = top.popup->Owner();
    engine::Object& dim = overlay->Owner();
    dim.SetParent(popup.Parent());
    const std::size_t above = popup.SiblingIndex();
    dim.SetSiblingIndex(dim.SiblingIndex() < above ? above - 1 : above);
    isDimmed = top.popup->DimsGame();
    Dim(isDimmed ? 1 : 0);
}

void BlackOverlayManager::Dim(float alpha)
{
    fading.Stop();
    if (IsRunning()) {
        overlay->Owner().SetActive(true);
        fading = Start(Fade(alpha));
    } else {
        overlay->Area().SetAlpha(alpha);
        overlay->Owner().SetActive(!popups.empty());
    }
}

engine::Routine BlackOverlayManager::Fade(float alpha)
{
    constexpr double seconds = 0.16;
    co_await engine::ui::Fade(overlay->Area(), alpha, seconds);
    overlay->Owner().SetActive(!popups.empty());
}

void BlackOverlayManager::OnDisable()
{
    Dim(popups.empty() ? 0 : overlay->Area().Alpha());
}

} // namespace ui
