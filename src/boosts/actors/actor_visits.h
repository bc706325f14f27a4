#pragma once

#include "boosts/actors/actor.h"
#include "engine/base/event.h"
#include "engine/scene/component.h"

#include <functional>

namespace boosts {

/// Lets somebody come by from time to time: a pause, a visit, the next pause. No pause passes while an ad
/// plays, none ends while the player is busy elsewhere, and no visit passes while he deals with the visitor.
class ActorVisits : public engine::Component {
public:
    engine::Event<Actor&> OnArrive;
    /// He is on his way out or gone.
    engine::Event<> OnDepart;
    /// The player has seen what he brought, and left it.
    engine::Event<> OnRefuse;
    /// Whether the player would see him come, and has an eye for him.
    std::function<bool()> isAwaited = [] { return true; };

    /// Whoever is there and can still be tapped, or none.
    Actor* Visitor() const { return isOut ? visitor.Get() : nullptr; }
    /// Now, if he is welcome. Whoever is there has to go.
    void BringNow();

    void OnUpdate() override;

protected:
    void BeginPause(double seconds) { left = seconds; }

    /// Asked before a visit and all through it, but for the time of an interaction.
    virtual bool IsWelcome() const;
    /// Makes the visitor, in the scene in which he is seen. None puts the visit off.
    virtual Actor* Send() = 0;
    virtual double VisitSeconds() const = 0;
    virtual double PauseSeconds(bool claimed) const = 0;

private:
    void Arrive();
    void End(bool wasMet);
    void BeginPauseAfter(bool claimed);

    engine::Ref<Actor> visitor;
    double left = 0; // of the pause or of the visit
    bool isOut = false;
    bool isMet = false;
};

} // namespace boosts
