#include "tutorial/pointer.h"

#include "engine/scene/now.h"
#include "engine/scene/within.h"
#include "engine/scene/world.h"
#include "engine/ui/anchors.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pick.h"
#include "engine/ui/registry.h"
#include "engine/ui/touch.h"
#include "ui/hud/persistent_ui.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace tutorial {

REGISTER_COMPONENT(Pointer);

namespace {

constexpr double SecondsBetweenSearches = 0.2;
constexpr double FirstPatience = 4;

/// In the hangar, between the crews: there the hand comes from the right, where no level hangs.
bool IsDisplay(const engine::Object& element)
{
    const auto* canvas = element.FindAbove<engine::ui::Canvas>();
    return canvas && canvas->IsInWorld();
}

} // namespace

void Pointer::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Hand", hand);
    parts.Bind("Ring", ring);
    parts.Bind("Frame", frame);
}

std::shared_ptr<Pointer::Aim> Pointer::PointAt(Aim aim)
{
    auto kept = std::make_shared<Aim>(std::move(aim));
    aims.push_back(kept);
    return kept;
}

const Pointer::Aim* Pointer::Current()
{
    std::erase_if(aims, [](const auto& aim) { return aim.expired(); });
    const Aim* latest = nullptr;
    for (const auto& aim : aims) {
        const Aim* candidate = aim.lock().get();
        if (!speaker || candidate->owner == speaker) {
            latest = candidate;
        }
    }
    return latest;
}

// At the corner that is nearer to the hand, which then hides no label.
glm::vec2 Pointer::BestPlaceOn(const engine::ui::ObjectInfo& button) const
{
    if (IsDisplay(*button.object)) {
        return {0.9f, 0.5f};
    }
    const float room = button.place.min.y - engine::ui::PictureBounds().min.y;
    return {0.72f, room > hand->rect->Size().y ? 0.25f : 0.75f};
}

void Pointer::Find(const Aim& aim)
{
    target = nullptr;
    for (const Spot& spot : aim.targets) {
        if (!spot.IsMeant()) {
            continue;
        }
        for (engine::Object* found : engine::ui::FindAll(spot.Path())) {
            const engine::ui::ObjectInfo info = engine::ui::Describe(*found);
            const engine::ui::Reach reach =
                CanUse(*found) ? engine::ui::HowToTouch(*found, BestPlaceOn(info)) : engine::ui::Reach();
            const auto& point = reach.point;
            // Orrin's bubble makes room, a sheet below it doesn't.
            const bool isBehindBubble = reach.obstacle.find("/Guide/Bubble") != std::string::npos &&
                                        !IsHidden(*found, info.place.Centre());
            // What lies mostly beneath the tabs has to come into view first, or the hand would mean those.
            const bool isFree = point && !IsUnderHud(*found, info.place.Centre());
            if (aim.framed || isFree || isBehindBubble) {
                target = found;
                free = point ? (*point - info.place.min) / info.place.Size() : glm::vec2(0.5f);
                return;
            }
        }
    }
}

// Between two searches nobody has to look; and whoever does brings none forward.
void Pointer::OnUpdate()
{
    const Aim* aim = Current();
    const double now = engine::RealNow();
    const bool isNew = aim != followed;
    if (isNew) {
        followed = aim;
        target = nullptr;
        nextSearch = now;
        lastSeen = now;
        patience = FirstPatience;
    }
    // What may lie over a new one takes its place in this frame.
    searches = !isNew && aim && now >= nextSearch;
    if (isNew || searches) {
        engine::World::Current().Watch();
    }
}

void Pointer::OnPresent()
{
    const Aim* aim = Current();
    if (!aim || aim != followed) {
        target = nullptr;
    } else if (std::exchange(searches, false)) {
        Search(*aim);
    }
    place.reset();
    if (target && target->IsActive()) {
        // What hangs in the world may follow it later in this frame.
        if (auto* anchor = target->FindAbove<engine::ui::WorldSpaceAnchor>()) {
            anchor->FollowPivot();
        }
        place = engine::ui::Describe(*target).place;
        if (!engine::ui::PictureBounds().Contains(place->min + place->Size() * free)) {
            place.reset(); // the hangar has been moved
        }
    }
    if (place && aim->framed && IsCovered()) {
        place.reset();
    }
    hand->SetActive(place && !aim->framed);
    frame->SetActive(place && aim->framed);
    if (hand->IsActiveSelf()) {
        ShowHand();
    } else if (frame->IsActiveSelf()) {
        ShowFrame();
    }
}

// By something that lies below the guide itself.
bool Pointer::IsHidden(const engine::Object& element, glm::vec2 point) const
{
    const engine::Object* hit = engine::ui::PickElement(point, Owner().Get<engine::ui::Canvas>()->Order());
    return hit && !engine::IsWithin(hit, element) && !engine::IsWithin(&element, *hit) &&
           engine::ui::IsDrawnAbove(*hit, element);
}

bool Pointer::IsUnderHud(const engine::Object& element, glm::vec2 point) const
{
    const engine::Object* hit = engine::ui::PickElement(point, Owner().Get<engine::ui::Canvas>()->Order());
    const ui::PersistentUI* hud = ui::PersistentUI::Current();
    return hit && hud && engine::IsWithin(hit, hud->Owner()) && !engine::IsWithin(&element, hud->Owner());
}

// The frame would be seen on what lies there.
bool Pointer::IsCovered() const
{
    return std::ranges::any_of(
        std::initializer_list<glm::vec2>{
            {0.5f, 0.5f}, {0.02f, 0.02f}, {0.98f, 0.98f}, {0.02f, 0.98f}, {0.98f, 0.02f}},
        [this](glm::vec2 share) { return IsHidden(*target, place->min + place->Size() * share); });
}

void Pointer::Search(const Aim& aim)
{
    const double now = engine::RealNow();
    nextSearch = now + SecondsBetweenSearches;
    Find(aim);
    if (target || !engine::input::Touches::Get().All().empty()) {
        lastSeen = now;
    } else if (aim.look && now > lastSeen + patience) {
        lastSeen = now;
        patience *= 2; // he has other plans
        aim.look();
    }
}

void Pointer::ShowHand()
{
    // Near the screen's edges the hand comes from the other side.
    constexpr float tapLength = 26;
    const engine::ui::Bounds screen = engine::ui::PictureBounds();
    const glm::vec2 tip = place->min + place->Size() * free;
    engine::ui::Rect& rect = *hand->rect;
    const glm::vec2 size = rect.Size();
    const glm::vec2 side(tip.x + size.x > screen.max.x ? -1 : 1, tip.y - size.y < screen.min.y ? -1 : 1);
    const auto beat = static_cast<float>(std::fmod(engine::RealNow(), 0.9) / 0.9);
    const float away = tapLength * std::abs(std::cos(beat * 3.1416f));
    const bool isLying = IsDisplay(*target);
    rect.SetAngle(isLying ? 90 : 0);
    rect.SetScale(isLying ? glm::vec2(1) : side);
    rect.SetCanvasPosition(tip + away * (isLying ? glm::vec2(1, 0) : glm::vec2(0, -side.y)));
    ring->rect->SetCanvasPosition(tip);
    ring->rect->SetScale(0.5f + beat);
    ring->rect->SetAlpha(1 - beat);
}

std::optional<engine::ui::Bounds> Pointer::Covered() const
{
    if (!place || !hand->IsActiveSelf()) {
        return place;
    }
    constexpr float reach = 190;
    const glm::vec2 tip = place->min + place->Size() * free;
    return engine::ui::Bounds{glm::min(place->min, tip - reach), glm::max(place->max, tip + reach)};
}

void Pointer::ShowFrame()
{
    constexpr float margin = 14;
    frame->rect->SetSize(place->Size() + 2 * margin);
    frame->rect->SetCanvasPosition(place->min + place->Size() / 2.f);
}

} // namespace tutorial
