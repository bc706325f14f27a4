#pragma once

#include "engine/animation/easing.h"
#include "engine/base/lock.h"
#include "engine/routine/routine.h"
#include "production/view/world_clickable.h"

#include <glm/vec3.hpp>

namespace boosts {

/// Somebody who comes by, waits for a tap and goes again. His own class shows how, ActorVisits knows when.
class Actor : public production::WorldClickable {
public:
    /// Held by what his tap has opened, for as long as that is open: he stands still, and his time with him.
    /// When it is let go, in whatever way, the visit is over.
    engine::LockSet interaction;
    /// The player has taken what he brought.
    bool claimed = false;

    /// Whoever was met goes as he came; most others are gone at once. Only the first call counts.
    void Leave(bool wasMet);

protected:
    /// What he does until he leaves, or until somebody begins something else.
    void Live(engine::Routine how);
    /// Moves in the parent's space. Stands still during an interaction, after braking for so many seconds.
    engine::Routine MoveTo(glm::vec3 to, double seconds, engine::Easing easing = engine::ease::Linear,
                           float brakeSeconds = 0);
    /// Beside a place in the hangar, just out of the picture.
    glm::vec3 OutOfPicture(glm::vec3 place, bool left) const;

    /// Whether he is seen on his way out.
    virtual bool TakesLeave(bool wasMet) const { return wasMet; }
    /// The way out. He is removed at its end.
    virtual engine::Routine GoAway() { co_return; }
    /// For statistics, as he leaves.
    virtual void Report([[maybe_unused]] bool wasMet) {}

private:
    engine::RoutineHandle life;
    bool leaving = false;
    float pace = 1;
};

} // namespace boosts
