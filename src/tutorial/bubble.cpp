#include "tutorial/bubble.h"

#include "engine/scene/now.h"
#include "engine/ui/inspect.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "tutorial/free_place.h"
#include "tutorial/in_view.h"
#include "tutorial/pointer.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/persistent_ui.h"
#include "ui/worlds/worlds.h"

#include <algorithm>
#include <iterator>

namespace tutorial {

REGISTER_COMPONENT(Bubble);

namespace {

constexpr double AMoment = 0.35;
// While the hangar glides and windows open, nothing is where it will be.
constexpr double Settling = 0.6;

// Heights of its middle.
constexpr float Favourite = 1180;
constexpr float FavouriteOnPages = 330; // over the tabs, where a list ends
constexpr float OutOfSight = -500;

/// The one that darkens all else.
ui::OverlayedCloseableUI* Popup()
{
    const ui::CloseableUIManager* windows = ui::CloseableUIManager::Current();
    auto* popup = windows ? dynamic_cast<ui::OverlayedCloseableUI*>(windows->CurrentOpen()) : nullptr;
    return popup && popup->DimsGame() ? popup : nullptr;
}

/// The page of the command bar that the player sees, or none.
const engine::Object* OpenTab()
{
    if (const ui::PersistentUI* hud = ui::PersistentUI::Current()) {
        for (const auto& page : hud->Pages().Children()) {
            if (page->IsActiveSelf()) {
                return page.get();
            }
        }
    }
    return nullptr;
}

} // namespace

void Bubble::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Remark", remark);
    parts.Bind("Face", face);
}

void Bubble::Setup(Pointer& hand)
{
    pointer = hand;
}

void Bubble::Show(const std::string& text, const std::string& portrait, bool overChest)
{
    isOverChest = overChest;
    hasNoRoom = false;
    hasLeft = false;
    shownAt = engine::RealNow();
    surroundings = {};
    remark->SetText(text);
    face->Show(portrait);
    Owner().rect->SetPosition({0, OutOfSight});
    Owner().SetActive(true);
}

bool Bubble::HasJustMoved() const
{
    constexpr double tooSoon = 0.5;
    return engine::RealNow() < movedAt + tooSoon;
}

bool Bubble::IsUpstaged() const
{
    const ui::PersistentUI* hud = ui::PersistentUI::Current();
    const ui::FeedbackManager* feedback = ui::FeedbackManager::Current();
    return (hud && !hud->Owner().IsActiveSelf() && !isOverChest) ||
           (feedback && feedback->ItemEarned().IsVisible()) || (Popup() && !pointer->Place() && !isOverChest);
}

void Bubble::OnPresent()
{
    engine::ui::Rect& rect = *Owner().rect;
    if (IsUpstaged()) {
        rect.SetPosition({0, OutOfSight});
        surroundings = {};
        lastLook = engine::RealNow();
    } else if (isOverChest) {
        constexpr float underTheTitle = 105;
        rect.SetPosition({0, pointer->Owner().rect->Size().y - rect.Size().y / 2 - underTheTitle});
    } else {
        const bool isWatched = engine::RealNow() < lastLook + AMoment;
        if (IsTimeToLook()) {
            LookForPlace(isWatched);
        }
    }
}

bool Bubble::IsTimeToLook()
{
    const double now = engine::RealNow();
    const Surroundings current{Popup(), OpenTab(), ui::Worlds::IsVisible(ui::Backdrop::Page),
                               ui::Worlds::IsVisible(ui::Backdrop::Map)};
    if (current != surroundings) {
        if (surroundings && (surroundings->tab != current.tab || surroundings->page != current.page ||
                             surroundings->map != current.map)) {
            Leave(); // begins anew there
        }
        surroundings = current;
        steadySince = std::max(lastLook, shownAt);
        isPlaced = false;
    }
    lastLook = now;
    if (const auto meant = pointer->Covered(); isPlaced && meant && !meant->Shared(Place()).IsEmpty()) {
        Leave(); // the hand never lies on his words
        steadySince = now;
        return false;
    }
    if (now < steadySince + Settling || now < nextCheck) {
        return false;
    }
    nextCheck = now + AMoment;
    return true;
}

void Bubble::Leave()
{
    Owner().rect->SetPosition({0, OutOfSight});
    hasLeft = hasLeft || isPlaced;
    isPlaced = false;
}

engine::ui::Bounds Bubble::Place() const
{
    constexpr float freeAtTheLeft = 138;
    engine::ui::Bounds place = Owner().rect->CanvasBounds();
    place.min.x += freeAtTheLeft;
    return place;
}

/// What he means, whom to hire (without his crews the player earns nothing), and an open panel, where a tap
/// that goes astray can cost all that the player has.
std::vector<engine::ui::Bounds> Bubble::Needed() const
{
    static const Spot always[] = {Spot("WorkAreaUI/Locked"), Spot("UpgradePanel/Close")};
    static const Spot panel("UpgradePanel");
    std::vector<engine::ui::Bounds> needed;
    if (const auto meant = pointer->Covered()) {
        needed.push_back(*meant);
    }
    for (engine::Object* open : engine::ui::FindAll(panel.Path())) {
        needed.push_back(engine::ui::Describe(*open).place);
    }
    for (const Spot& spot : always) {
        for (engine::Object* button : engine::ui::FindAll(spot.Path())) {
            if (const engine::ui::ObjectInfo info = engine::ui::Describe(*button); info.usable) {
                needed.push_back(info.place);
            }
        }
    }
    return needed;
}

void Bubble::LookForPlace(bool isWatched)
{
    const engine::ui::Rect& rect = *Owner().rect;
    const std::vector<engine::ui::Bounds> needed = Needed();
    std::vector<engine::ui::Bounds> kept = needed;
    std::ranges::copy(WorthSeeing(), std::back_inserter(kept));
    const auto isHidden = [&](const engine::ui::Bounds& each) {
        return !each.Shared(rect.CanvasBounds()).IsEmpty();
    };
    if (isPlaced && std::ranges::none_of(kept, isHidden)) {
        return;
    }
    constexpr float underTheHeader = 230;
    constexpr float overTheTabs = 205;
    const float height = rect.Place().position.y;
    const float favourite = surroundings->page ? FavouriteOnPages : Favourite;
    const engine::ui::Bounds place = Place();
    const float zero = place.Centre().y - height;
    engine::ui::Bounds room = pointer->Owner().rect->CanvasBounds();
    room.min.y += overTheTabs;
    room.max.y -= underTheHeader;
    const ui::OverlayedCloseableUI* popup = Popup();
    const Crowd crowd = Crowd::Look(pointer->Owner(), popup ? &popup->Owner() : nullptr);
    const float wanted = zero + (height == OutOfSight ? favourite : height);
    auto found = FindHeight(crowd, place, room, wanted, kept);
    if (!found) {
        found = FindHeight(crowd, place, room, wanted, needed);
    }
    isPlaced = found.has_value();
    hasNoRoom = !isPlaced;
    if (const float best = found ? *found - zero : OutOfSight; best != height) {
        MoveTo(best, isWatched && isPlaced);
    }
}

void Bubble::MoveTo(float height, bool isSeen)
{
    Owner().rect->SetPosition({0, height});
    movedAt = engine::RealNow();
    if (isSeen) {
        Start(engine::ui::Appear(Owner().rect));
        face->Nod();
        ui::PlaySound(ui::Sound::Woosh);
    }
}

} // namespace tutorial
