/*
 * Declares the component that leads the player through the contents of a chest. Play sets it
 * going, the private routines advance with the taps on the touch area, and OnEnd reports that the
 * player has seen it all.
 */
#pragma once

#include "economy/items/inventory.h"
#include "engine/scene/component.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_area.h"

namespace engine {
class Animator;
}

namespace ui {

/// Shows one card for each tap, then all of them together.
class LootBoxOpening : public engine::Component {
public:
    // Comes after the tap that follows the overview. Closing the scene is left to the listener.
    engine::Event<> OnEnd;

    void Play(engine::Animator& box, const economy::OpenedItems& rewards);

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

private:
    engine::Routine Reveal(engine::Ref<engine::Animator> box, economy::OpenedItems rewards);
    engine::Routine Land(engine::Ref<engine::Object> box);
    engine::Routine GrowOutOf(engine::Ref<engine::Animator> box, engine::Ref<engine::ui::Rect> card);
    engine::Routine ShowOverview(const economy::OpenedItems& rewards);
    engine::Until NextTap() const;

    engine::Ref<engine::ui::TouchArea> touchArea;
    engine::Ref<engine::Object> cards;
    engine::Ref<engine::Object> overview;
    engine::Ref<engine::Object> counter;
    engine::Ref<engine::ui::Text> remaining;
    engine::Ref<engine::Object> tapToContinue;
    // Only counts up: NextTap compares it with an earlier value, so it needs no reset.
    int taps = 0;
};

} // namespace ui
