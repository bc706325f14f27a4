#include "engine/ui/touch.h"

#include "engine/base/guard.h"
#include "engine/scene/within.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pick.h"
#include "engine/ui/rect.h"

#include <glm/geometric.hpp>

#include <algorithm>

namespace engine::input {

namespace {

bool Handles(const Object& object)
{
    return object.Get<TouchHandler>() != nullptr;
}

/// Calls every handler on the object, as long as there is one.
void Tell(const Ref<Object>& object, void (TouchHandler::*hook)(Touch&), Touch& touch)
{
    if (!object) {
        return;
    }
    std::vector<Ref<Component>> handlers;
    for (const auto& component : object->Components()) {
        if (dynamic_cast<TouchHandler*>(component.get())) {
            handlers.emplace_back(component.get());
        }
    }
    for (const Ref<Component>& handler : handlers) {
        if (handler && handler->IsRunning()) {
            try {
                (dynamic_cast<TouchHandler*>(handler.Get())->*hook)(touch);
            } catch (...) {
                LogFailure("A touch on " + (object ? object->Path() : "something gone"));
            }
        }
    }
}

template <typename Condition>
Object* FirstUpwards(Object* object, const Condition& condition)
{
    while (object && !condition(*object)) {
        object = object->Parent();
    }
    return object;
}

} // namespace

Touches& Touches::Get()
{
    static Touches touches;
    return touches;
}

void Touches::Down(int finger, glm::vec2 at)
{
    told.push_back({finger, Phase::Began, at});
}

void Touches::Move(int finger, glm::vec2 at)
{
    told.push_back({finger, Phase::Moved, at});
}

void Touches::Up(int finger)
{
    told.push_back({finger, Phase::Ended, {}});
}

void Touches::Cancel(int finger)
{
    told.push_back({finger, Phase::Cancelled, {}});
}

void Touches::Clear()
{
    told.clear();
    for (Touch& touch : touches) {
        if (touch.IsDown()) {
            touch.phase = Phase::Cancelled;
            End(touch);
        }
    }
    touches.clear();
    uncovered = -1;
}

bool Touches::BeganNow() const
{
    return std::ranges::any_of(touches, [](const Touch& touch) { return touch.phase == Phase::Began; });
}

void Touches::Uncover(const Object& cover)
{
    lastCover = &cover;
    uncovered = now;
}

// The second tap of somebody impatient, who doesn't aim anew
bool Touches::WasMeantForCover(const Touch& touch, const Object& hit) const
{
    constexpr double tooLate = 0.5;
    constexpr float samePlace = 120;
    const double since = now - uncovered;
    const bool isOnScreen = hit.rect && !ui::IsOnPanel(hit);
    return since >= 0 && since < tooLate && glm::distance(touch.at, lastPlace) < samePlace &&
           (!lastCover || !isOnScreen || ui::IsDrawnAbove(*lastCover, hit));
}

void Touches::Update(double realTime)
{
    now = realTime;
    back = std::exchange(backNext, false);
    std::erase_if(touches, [](const Touch& touch) { return !touch.IsDown(); });
    for (Touch& touch : touches) {
        touch.phase = Phase::Still;
        touch.moved = {0, 0};
    }
    // Everybody must be able to see each finger's beginning and end: an end waits for the frame after its
    // beginning, and so does what the same finger does next.
    std::vector<Told> later;
    for (const Told& one : std::exchange(told, {})) {
        const auto touch = std::ranges::find(touches, one.finger, &Touch::finger);
        const bool waits =
            std::ranges::find(later, one.finger, &Told::finger) != later.end() ||
            (touch != touches.end() &&
             (one.phase == Phase::Began || (touch->phase == Phase::Began && one.phase != Phase::Moved)));
        if (waits) {
            later.push_back(one);
        } else {
            Handle(one, realTime);
        }
    }
    told.insert(told.begin(), later.begin(), later.end());
    for (Touch& touch : touches) {
        if (touch.phase == Phase::Still) {
            touch.over = ui::Pick(touch.at); // things move under resting fingers too
        }
    }
}

void Touches::Handle(const Told& one, double realTime)
{
    if (one.phase == Phase::Began) {
        Touch touch;
        touch.finger = one.finger;
        touch.at = touch.start = one.at;
        touch.startTime = realTime;
        touches.push_back(touch);
        Begin(touches.back());
        return;
    }
    const auto found = std::ranges::find(touches, one.finger, &Touch::finger);
    if (found == touches.end()) {
        return;
    }
    Touch& touch = *found;
    if (one.phase != Phase::Moved) {
        touch.phase = one.phase;
        End(touch);
        return;
    }
    touch.moved += one.at - touch.at;
    touch.at = one.at;
    if (touch.phase != Phase::Began) {
        touch.phase = Phase::Moved;
    }
    Drag(touch);
}

void Touches::Begin(Touch& touch)
{
    OnBegin();
    Object* hit = ui::Pick(touch.at);
    touch.over = hit;
    const bool comesTooLate = hit && WasMeantForCover(touch, *hit);
    lastPlace = touch.at;
    if (comesTooLate) {
        return;
    }
    uncovered = -1; // he has aimed anew
    touch.pressed = FirstUpwards(hit, Handles);
    Tell(touch.pressed, &TouchHandler::OnPress, touch);
}

void Touches::Drag(Touch& touch)
{
    const Object* before = touch.over.Get();
    touch.over = ui::Pick(touch.at);
    if (touch.pressed) {
        const bool wasHere = IsWithin(before, *touch.pressed);
        const bool isHere = IsWithin(touch.over.Get(), *touch.pressed);
        if (wasHere != isHere) {
            Tell(touch.pressed, isHere ? &TouchHandler::OnReturn : &TouchHandler::OnLeave, touch);
        }
    }
    if (!touch.dragged && glm::distance(touch.at, touch.start) > DragThreshold) {
        touch.dragged = true;
        touch.dragging = FirstUpwards(touch.pressed.Get(), [&](const Object& object) {
            return std::ranges::any_of(object.Components(), [&](const auto& component) {
                const auto* handler = dynamic_cast<const TouchHandler*>(component.get());
                return handler && handler->WantsDrag(touch);
            });
        });
        if (touch.dragging && touch.pressed && !(touch.dragging == touch.pressed)) {
            touch.UseClick();
            Tell(touch.pressed, &TouchHandler::OnRelease, touch);
            touch.pressed = nullptr;
        }
        Tell(touch.dragging, &TouchHandler::OnBeginDrag, touch);
    }
    if (touch.dragged) {
        Tell(touch.dragging, &TouchHandler::OnDrag, touch);
    }
}

void Touches::End(Touch& touch)
{
    Tell(touch.dragging, &TouchHandler::OnEndDrag, touch);
    const Ref<Object> pressed = touch.pressed;
    Tell(pressed, &TouchHandler::OnRelease, touch);
    if (touch.phase == Phase::Ended && pressed && pressed->IsActive() && !touch.clickUsed) {
        touch.over = ui::Pick(touch.at);
        const bool isOnScreen = pressed->rect && !ui::IsOnPanel(*pressed);
        if (IsWithin(touch.over.Get(), *pressed) && (isOnScreen || !touch.dragged) &&
            (!pressed->rect || pressed->rect->IsInteractableHere())) {
            Tell(pressed, &TouchHandler::OnTap, touch);
        }
    }
    OnEnd(touch);
}

} // namespace engine::input
