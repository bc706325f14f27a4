#pragma once

#include "engine/routine/routine.h"
#include "engine/ui/rect.h"

#include <string_view>

namespace engine::ui {

/// What moves all the time while it is seen.
class Motion : public Part {
public:
    enum class Kind {
        Turn,    ///< light rays
        Breathe, ///< what asks to be touched
        Hop,     ///< signs of trouble
        Blink,   ///< "Tap to continue"
        Spin     ///< while the player waits
    };
    Kind kind = Kind::Breathe;

    static void Describe(auto& self, auto& fields) { fields("kind", self.kind); }

    void OnPresent() override;
    void OnDisable() override;

private:
    void Show(float scale, float alpha, float hop);
};

bool ParseText(std::string_view text, Motion::Kind& value);

// Movements of a moment. Await them inside a routine, or start them on a component of the element.

/// Grows to its place, a little too far at first.
Routine OpenPopup(Ref<Rect> popup);
/// Shrinks and fades; the element is still active afterwards.
Routine ClosePopup(Ref<Rect> popup);
/// Badges, signs and toasts. Whoever is hidden meanwhile comes back at full size, as after Pop.
Routine Appear(Ref<Rect> element);
/// An icon whose number has changed: for a moment it is that large.
Routine Pop(Ref<Rect> icon, float size = 1.1f);
/// Panels that come from the lower edge, and go there.
Routine SlideIn(Ref<Rect> panel);
Routine SlideOut(Ref<Rect> panel);
Routine Fade(Ref<Rect> element, float to, double seconds);
/// What takes another one's place, such as the content of a tab. It is there at once when this is cut short.
Routine Follow(Ref<Rect> content);
/// Shakes its head: what was touched can't be used now.
Routine Refuse(Ref<Rect> element);

} // namespace engine::ui
