#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "ui/framework/closeable.h"

#include <vector>

namespace ui {

/// The one dim layer, always directly beneath the uppermost popup. A tap on it closes that one, a swipe is
/// meant for what lies beneath or for the popup itself. Where it doesn't dim, whoever comes by can be tapped.
class BlackOverlayManager : public engine::Component {
public:
    static BlackOverlayManager* Current();

    void EnableOverlay(OverlayedCloseableUI& popup, bool closesOnTap);
    /// The popup has been closed, or is destroyed.
    void Forget(const Closeable& popup);

    void OnCreate() override;
    void OnDisable() override;
    void OnDestroy() override;
    void Bind(engine::ui::Parts& parts) { parts.Bind("Overlay", overlay); }

private:
    bool HandOnTap() const;
    void Reposition();
    void Dim(float alpha);
    engine::Routine Fade(float alpha);

    struct Shown {
        engine::Ref<OverlayedCloseableUI> popup;
        bool closesOnTap;
        engine::Subscription closing;
    };
    engine::Ref<engine::ui::Button> overlay;
    std::vector<Shown> popups;
    bool isDimmed = false;
    engine::RoutineHandle fading;
};

} // namespace ui
