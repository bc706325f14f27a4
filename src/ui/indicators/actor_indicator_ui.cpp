/*
 * A marker at the edge of the free screen area for an actor that lies above or beneath it. Make
 * creates it within the HUD and gives it the actor's pivots and a camera. OnPresent then projects
 * the actor and either clamps the marker to the allowed area or parks it out of sight. Once the
 * reference pivot is gone, OnUpdate destroys the marker.
 */
#include "ui/indicators/actor_indicator_ui.h"

#include "core/by_type.h"
#include "engine/ui/canvas.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "production/camera/hangar_camera_manager.h"
#include "ui/hud/persistent_ui.h"

#include <algorithm>
#include <utility>

namespace ui {

REGISTER_COMPONENT(ActorIndicatorUI);

using engine::ui::ScreenSize;

namespace {
constexpr glm::vec2 OutOfSight{-1000};
// The badges' columns at both edges, and the launch button beneath the header, stay free.
constexpr float BadgesWidth = 176;
constexpr float BelowHeader = 176;
} // namespace

ActorIndicatorUI& ActorIndicatorUI::Make(NotifiableActor actor, engine::Camera& camera,
                                         const std::string& portrait, std::function<void()> onClick)
{
    const PersistentUI& hud = *PersistentUI::Current();
    const auto* hangar = core::Find<production::HangarCameraManager>();
    // Without a camera manager any camera counts as the hangar's. The choice decides the parent:
    // the HUD switches Body off with the hangar, but not Pages.
    const bool isInHangar = !hangar || &camera == &hangar->Camera();
    engine::Object& made =
        engine::ui::Templates::Make("ui/actor_indicator", isInHangar ? &hud.Body() : &hud.Pages());
    auto& marker = *made.Get<ActorIndicatorUI>();
    marker.isInHangar = isInHangar;
    marker.launchRewards = hud.Owner().Child("LaunchRewards");
    marker.target = actor;
    marker.view = &camera;
    marker.picture->SetSource(portrait);
    marker.button->OnClick.Always(std::move(onClick));
    return marker;
}

void ActorIndicatorUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Portrait", picture);
    parts.Bind("Disc", button);
    parts.Bind("LowerTail", lowerTail);
    parts.Bind("UpperTail", upperTail);
    // Keeps it from showing in a wrong place before the first OnPresent.
    Area().SetCanvasPosition(OutOfSight);
}

void ActorIndicatorUI::OnUpdate()
{
    // `view` is set at the end of Make, so a marker that has no target yet isn't taken for one
    // that has lost it.
    if (view && !target.referencePivot) {
        Owner().Destroy();
    }
}

glm::vec2 ActorIndicatorUI::TargetPoint(bool& isAbove) const
{
    const auto onScreen = [&](const engine::Object& pivot) {
        return engine::ui::FromPicture(view->ToPicture(pivot.WorldPosition()).at);
    };
    const glm::vec2 reference = onScreen(*target.referencePivot);
    // Y grows upwards. An actor in the upper half is measured at its lower pivot, one in the lower
    // half at its upper pivot: the end nearer to the middle, which comes into view first. Without
    // that pivot the reference serves.
    isAbove = reference.y >= ScreenSize.y / 2;
    const engine::Ref<engine::Object>& nearest = isAbove ? target.lowerPivot : target.upperPivot;
    return nearest ? onScreen(*nearest) : reference;
}

void ActorIndicatorUI::OnPresent()
{
    if (!target.referencePivot || !view || !view->IsRunning()) {
        Area().SetCanvasPosition(OutOfSight);
        return;
    }
    const PersistentUI& hud = *PersistentUI::Current();
    const float half = Area().Size().y / 2;
    // The limits hold for the marker's middle, hence the half height. With the header's lower edge
    // at 1800 and a marker 100 high, `top` is 1750.
    const float top = customScreenTop.value_or(hud.Header().rect->CanvasBounds().min.y) - half;
    const float bottom = customScreenBottom.value_or(hud.Footer().rect->CanvasBounds().max.y) + half;
    bool isAbove = false;
    const glm::vec2 at = TargetPoint(isAbove);
    upperTail->SetActive(isAbove);
    lowerTail->SetActive(!isAbove);
    // Judged by `top`, not by the lower `highest`: that one only limits where the marker may lie,
    // not when the actor counts as hidden.
    const bool isHidden = at.y > top || at.y < bottom;
    const engine::ui::Bounds page = hud.Body().rect->CanvasBounds();
    const float side = BadgesWidth + Area().Size().x / 2;
    // A marker 80 wide keeps 176 + 40 = 216 from the page's edge. In the hangar `right` equals
    // `left`, so the clamp below gives the same x for any actor.
    const float left = page.min.x + side;
    // In the hangar the elevator's shaft is the one place without buttons.
    const float right = isInHangar ? left : page.max.x - side;
    // With `top` at 1750 this gives 1574 in the hangar, so an actor at 1900 has its marker there.
    // A custom top is taken as it is.
    float highest = isInHangar && !customScreenTop ? top - BelowHeader : top;
    if (launchRewards && launchRewards->IsActive()) {
        // Visible launch rewards push the marker further down, so that it stays beneath them.
        highest = std::min(highest, launchRewards->rect->CanvasBounds().min.y - half);
    }
    Area().SetCanvasPosition(
        isHidden ? glm::vec2(glm::clamp(at.x, left, right), glm::clamp(at.y, bottom, highest)) : OutOfSight);
}

} // namespace ui
