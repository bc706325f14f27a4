#include "ui/indicators/visitor_bubble.h"

#include "engine/ui/anchors.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "ui/hud/persistent_ui.h"

namespace ui {

REGISTER_COMPONENT(VisitorBubble);

VisitorBubble& VisitorBubble::Make(boosts::Actor& visitor, const std::string& picture, float height)
{
    engine::Object& made = engine::ui::Templates::Make("ui/visitor_bubble", &PersistentUI::Current()->Body());
    auto& bubble = *made.Get<VisitorBubble>();
    bubble.visitor = visitor;
    made.Find<engine::ui::Picture>()->SetSource(picture);
    made.Find<engine::ui::Button>()->OnClick.Always([met = bubble.visitor] {
        if (met) {
            met->Click();
        }
    });
    auto& anchor = *made.Get<engine::ui::WorldSpaceAnchor>();
    anchor.offset.y = height;
    anchor.SetPivot(&visitor.Owner());
    return bubble;
}

void VisitorBubble::OnUpdate()
{
    // Whoever is on his way out can't be tapped any more.
    if (!visitor || !visitor->interactable) {
        Owner().SetActive(false);
        Owner().Destroy();
    }
}

void VisitorBubble::OnPresent()
{
    if (!visitor) { // somebody looks between two frames
        OnUpdate();
        return;
    }
    // So low in the picture, a marker leads to him.
    constexpr float markersHalf = 92;
    const float lowest = PersistentUI::Current()->Footer().rect->CanvasBounds().max.y + markersHalf;
    Owner().rect->SetAlpha(Owner().rect->CanvasPosition().y < lowest ? 0 : 1);
}

} // namespace ui
