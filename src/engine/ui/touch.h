#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"

#include <glm/vec2.hpp>

#include <vector>

namespace engine::input {

enum class Phase { Began, Moved, Still, Ended, Cancelled };

/// A finger on the screen, or the mouse while its button is down. Places are units of the interface's canvas,
/// from its lower left corner.
struct Touch {
    int finger = 0;
    Phase phase = Phase::Began;
    glm::vec2 at{0};
    glm::vec2 start{0};
    glm::vec2 moved{0};   ///< since the frame before
    double startTime = 0; ///< real seconds
    /// It has left the spot where it began: no tap any more for things in the world, and a drag for what
    /// wants it.
    bool dragged = false;
    /// The object under the finger: an element of the interface, else a thing in the world.
    Ref<Object> over;
    /// What was under it when it began, or the nearest object above that which handles touches.
    Ref<Object> pressed;
    /// Takes the drag.
    Ref<Object> dragging;

    bool IsDown() const { return phase != Phase::Ended && phase != Phase::Cancelled; }
    /// The click that this press would end in has been dealt with.
    void UseClick() { clickUsed = true; }
    bool clickUsed = false;
};

/// Add this to the bases of a component that wants to hear of touches on its object: an element of the
/// interface, or a thing in the world with a Collider.
class TouchHandler {
public:
    virtual ~TouchHandler() = default;

    virtual void OnPress(Touch&) {}
    /// The finger has left the object, or has come back to it, while it is down.
    virtual void OnLeave(Touch&) {}
    virtual void OnReturn(Touch&) {}
    /// Ends every press, also one that was cancelled or became a drag of something above.
    virtual void OnRelease(Touch&) {}
    /// Pressed and released here.
    virtual void OnTap(Touch&) {}

    /// A drag goes to the nearest object, from the pressed one upwards, that wants it; if that isn't the
    /// pressed one itself, the press ends there without a tap.
    virtual bool WantsDrag(const Touch&) const { return false; }
    virtual void OnBeginDrag(Touch&) {}
    virtual void OnDrag(Touch&) {}
    virtual void OnEndDrag(Touch&) {}
};

/// All fingers on the screen. There is one for the whole run.
class Touches {
public:
    static Touches& Get();

    // What the window or control mode tells, at any time between two frames
    void Down(int finger, glm::vec2 at);
    void Move(int finger, glm::vec2 at);
    void Up(int finger);
    void Cancel(int finger);
    void Back() { backNext = true; }

    /// Once a frame, before the game's logic: hands on what has happened.
    void Update(double realTime);
    /// What covered the screen is gone. Whoever taps at the same place again a moment later still means it,
    /// not what lay beneath.
    void Uncover(const Object& cover);
    /// Forgets every finger, as when the window loses them.
    void Clear();

    /// Those that ended in this frame are still among them.
    const std::vector<Touch>& All() const { return touches; }
    /// A finger came down in this frame, wherever.
    bool BeganNow() const;
    /// The back key, or Escape, went down in this frame.
    bool BackPressed() const { return back; }

    /// Units that a finger may move and still tap.
    static constexpr float DragThreshold = 10;

    Event<> OnBegin; ///< before anything hears of it
    Event<const Touch&> OnEnd;

private:
    struct Told {
        int finger;
        Phase phase;
        glm::vec2 at;
    };
    void Handle(const Told& told, double realTime);
    void Begin(Touch& touch);
    bool WasMeantForCover(const Touch& touch, const Object& hit) const;
    void Drag(Touch& touch);
    void End(Touch& touch);

    std::vector<Told> told;
    std::vector<Touch> touches;
    glm::vec2 lastPlace{0}; // where the touch before began
    Ref<const Object> lastCover;
    double uncovered = -1; // real seconds
    double now = 0;
    bool back = false;
    bool backNext = false;
};

} // namespace engine::input
