/*
 * Ties an ActorVisits to the screen: the constructor decides when a visitor is awaited and
 * subscribes to arrival and departure. An arrival runs Welcome, which fetches the look, plays its
 * sound, hooks up the tap and makes the edge marker. A departure plays the look's parting sound
 * and then runs Remove, as the destructor does too. The callbacks read the stored look through
 * this object, so they work with what the last arrival left there.
 */
#include "ui/indicators/visitor_marker.h"

#include "core/by_type.h"
#include "core/tutorial_progress.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "production/camera/hangar_camera_manager.h"
#include "services/ads/ad_manager.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/popups/quiet_moments.h"

#include <algorithm>
#include <utility>

namespace ui {

namespace {

void ShowInHangar(const boosts::Actor& visitor)
{
    // Clamped to the safe bounds: for a visitor who stands outside them, the camera goes to the
    // nearest spot that they allow.
    production::CameraDrag& drag = core::Get<production::HangarCameraManager>().Drag();
    drag.AnimateToPosition(drag.Bounds().safe.Clamp(visitor.Owner().WorldPosition()), 0.15f);
}

// Points at his feet and at his head, which go with him.
NotifiableActor PivotsOf(const boosts::Actor& visitor)
{
    engine::Object& body = visitor.Owner();
    engine::Box bounds;
    for (const engine::ModelRenderer* part : body.FindAll<engine::ModelRenderer>()) {
        bounds.Add(part->WorldBounds().low);
        bounds.Add(part->WorldBounds().high);
    }
    // The heights are measured here once. Later the pivots move along with the body, but don't
    // follow a change of its outline.
    const auto add = [&](const char* name, float height) {
        engine::Object& pivot = engine::Object::Create(name, &body);
        pivot.SetWorldPosition({body.WorldPosition().x, height, body.WorldPosition().z});
        return engine::Ref<engine::Object>(pivot);
    };
    return {.referencePivot = body,
            .lowerPivot = add("Lowest", bounds.low.y),
            .upperPivot = add("Highest", bounds.high.y)};
}

} // namespace

// The same look for whoever comes, and the hangar as the one world that counts.
VisitorMarker::VisitorMarker(boosts::ActorVisits& visits, Look itsLook)
    : VisitorMarker(visits, [always = std::move(itsLook)](boosts::Actor&) { return always; },
                    {Backdrop::Hangar})
{
}

VisitorMarker::VisitorMarker(boosts::ActorVisits& visits, std::function<Look(boosts::Actor&)> itsLookOf,
                             std::vector<Backdrop> worlds)
    : lookOf(std::move(itsLookOf))
{
    // One visible world out of the list is enough, but a quiet moment, an open item feedback or a
    // running tutorial each hold visits back. Without a feedback manager that condition simply
    // drops out. The list moves into the function, which is called long after the constructor's
    // argument is gone.
    visits.isAwaited = [worlds = std::move(worlds)] {
        const FeedbackManager* feedback = FeedbackManager::Current();
        return std::ranges::any_of(worlds, Worlds::IsVisible) && !QuietMoments::IsAsked() &&
               !(feedback && feedback->ItemEarned().IsOpen()) && !core::Tutorial().IsTeaching();
    };
    subscriptions += visits.OnArrive.Subscribe([this](boosts::Actor& visitor) { Welcome(visitor); });
    subscriptions += visits.OnDepart.Subscribe([this] {
        if (look.departure) {
            PlaySound(*look.departure);
        }
        Remove();
    });
}

void VisitorMarker::Welcome(boosts::Actor& visitor)
{
    look = lookOf(visitor);
    // Under a page, a stage or an advertisement he comes silently; the marker is made all the
    // same.
    if (!Worlds::IsThere(Backdrop::Page) && !Worlds::IsThere(Backdrop::Stage) &&
        !core::Get<services::AdManager>().IsShowing()) {
        PlaySound(look.arrival);
    }
    // A Ref, not the plain reference, so that a later tap on the marker can test whether he is
    // still there.
    const engine::Ref<boosts::Actor> met = visitor;
    visitor.OnClick.Always([this, met] { look.open(*met); });
    engine::Camera& view = look.view ? *look.view : core::Get<production::HangarCameraManager>().Camera();
    marker = ActorIndicatorUI::Make(PivotsOf(visitor), view, look.portrait, [this, met] {
        if (met) {
            look.show ? look.show(*met) : ShowInHangar(*met);
        }
    });
}

void VisitorMarker::Remove()
{
    // Empty before the first visit, and once the marker has ended together with its visitor.
    if (marker) {
        marker->Owner().Destroy();
    }
}

} // namespace ui
