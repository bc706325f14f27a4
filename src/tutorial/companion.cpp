#include "tutorial/companion.h"

#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/inspect.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "tutorial/free_place.h"
#include "tutorial/pointer.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/persistent_ui.h"
#include "ui/worlds/worlds.h"

#include <algorithm>

namespace tutorial {

REGISTER_COMPONENT(Companion);

namespace {

constexpr double LettersPerSecond = 90;
/// A tap that comes sooner was meant for something else, or only for the end of the typing.
constexpr double DeafSeconds = 0.5;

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

// Heights of the bubble's middle.
constexpr float Favourite = 1180;
constexpr float FavouriteOnPages = 330; // over the tabs, where a list ends
constexpr float OverChest = 1850;
constexpr float OutOfSight = -500;

double RealTime()
{
    return engine::World::Current().Time().RealTime();
}

} // namespace

void Companion::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Talk", talk);
    parts.Bind("Talk/Name", name);
    parts.Bind("Words", words);
    parts.Bind("Speaker", speaker);
    parts.Bind("Bubble", bubble);
    parts.Bind("Remark", remark);
    parts.Bind("Face", face);
}

void Companion::OnCreate()
{
    pointer = Owner().Get<Pointer>();
    // Both views go on with a tap.
    for (engine::ui::TouchArea* area : Owner().FindAll<engine::ui::TouchArea>()) {
        area->OnClick.Always([this] { Read(); });
    }
}

void Companion::ShowBig(const std::string& title, const std::string& text, const std::string& portrait)
{
    wasRead = false;
    shownAt = RealTime();
    name->SetText(title);
    words->SetText(text);
    words->SetVisibleCharacters(0);
    speaker->Show(portrait);
    const bool comes = !talk->IsActiveSelf();
    talk->SetActive(true);
    if (comes) {
        ui::PlaySound(ui::Sound::Woosh);
        Start(engine::ui::Appear(speaker->Owner().rect));
        speaker->Greet();
    }
}

void Companion::ShowBubble(const std::string& text, const std::string& portrait, bool overChest)
{
    wasRead = false;
    isOverChest = overChest;
    hasNoRoom = false;
    shownAt = RealTime();
    remark->SetText(text);
    bubble->rect->SetPosition({0, OutOfSight});
    face->Show(portrait);
    bubble->SetActive(true);
    surroundings = {};
}

void Companion::Hide()
{
    talk->SetActive(false);
    bubble->SetActive(false);
}

bool Companion::IsTyping() const
{
    return talk->IsActiveSelf() && (RealTime() - shownAt) * LettersPerSecond < words->Characters();
}

void Companion::Read()
{
    if (RealTime() < deafUntil) {
        return;
    }
    ui::PlaySound(ui::Sound::BasicClick);
    if (IsTyping()) {
        shownAt -= words->Characters() / LettersPerSecond;
        deafUntil = RealTime() + DeafSeconds;
    } else {
        wasRead = true;
    }
}

void Companion::OnPresent()
{
    if (talk->IsActiveSelf()) {
        words->SetVisibleCharacters(static_cast<std::uint32_t>((RealTime() - shownAt) * LettersPerSecond));
    }
    if (bubble->IsActiveSelf()) {
        PlaceBubble();
    }
}

bool Companion::IsUpstaged() const
{
    const ui::PersistentUI* hud = ui::PersistentUI::Current();
    const ui::FeedbackManager* feedback = ui::FeedbackManager::Current();
    return (hud && !hud->Owner().IsActiveSelf() && !isOverChest) ||
           (feedback && feedback->ItemEarned().IsVisible()) || (Popup() && !pointer->Place() && !isOverChest);
}

/// What he means, whom to hire (without his crews the player earns nothing), and the buttons of an open
/// panel.
std::vector<engine::ui::Bounds> Companion::Needed() const
{
    static const Spot always[] = {Spot("WorkAreaUI/Locked"), Spot("UpgradePanel/Close"),
                                  Spot("UpgradePanel/Buy")};
    std::vector<engine::ui::Bounds> needed;
    if (const auto meant = pointer->Covered()) {
        needed.push_back(*meant);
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

void Companion::PlaceBubble()
{
    engine::ui::Rect& rect = *bubble->rect;
    const double now = RealTime();
    if (IsUpstaged()) {
        rect.SetPosition({0, OutOfSight});
        surroundings = {};
        lastLook = now;
        return;
    }
    if (isOverChest) {
        constexpr float margin = 32;
        const float highest = Owner().rect->Size().y - rect.Size().y / 2 - margin;
        rect.SetPosition({0, std::min(OverChest, highest)});
        return;
    }
    // While the hangar glides and windows open, nothing is where it will be.
    constexpr double settling = 0.6;
    constexpr double aMoment = 0.35;
    ui::OverlayedCloseableUI* popup = Popup();
    const Surroundings current{popup, OpenTab(), ui::Worlds::IsVisible(ui::Backdrop::Page),
                               ui::Worlds::IsVisible(ui::Backdrop::Map)};
    if (current != surroundings) {
        if (surroundings && (surroundings->tab != current.tab || surroundings->page != current.page ||
                             surroundings->map != current.map)) {
            rect.SetPosition({0, OutOfSight}); // begins anew there
        }
        surroundings = current;
        steadySince = std::max(lastLook, shownAt);
        isPlaced = false;
    }
    const bool isWatched = now < lastLook + aMoment;
    lastLook = now;
    engine::ui::Bounds place = rect.CanvasBounds();
    place.min.x += 138; // free at the left
    if (const auto meant = pointer->Covered(); isPlaced && meant && !meant->Shared(place).IsEmpty()) {
        rect.SetPosition({0, OutOfSight}); // the hand never lies on his words
        isPlaced = false;
        steadySince = now;
        return;
    }
    if (now < steadySince + settling || now < nextCheck) {
        return;
    }
    nextCheck = now + aMoment;
    const std::vector<engine::ui::Bounds> needed = Needed();
    const auto isHidden = [&](const engine::ui::Bounds& each) {
        return !each.Shared(rect.CanvasBounds()).IsEmpty();
    };
    if (isPlaced && std::ranges::none_of(needed, isHidden)) {
        return;
    }
    const float height = rect.Place().position.y;
    const bool comes = height == OutOfSight;
    const float favourite = current.page ? FavouriteOnPages : Favourite;
    const float zero = place.Centre().y - height;
    constexpr float underTheHeader = 230;
    constexpr float overTheTabs = 205;
    engine::ui::Bounds room = Owner().rect->CanvasBounds();
    room.min.y += overTheTabs;
    room.max.y -= underTheHeader;
    const auto found = FindHeight(Crowd::Look(Owner(), popup ? &popup->Owner() : nullptr), place, room,
                                  zero + (comes ? favourite : height), needed);
    isPlaced = found.has_value();
    hasNoRoom = !isPlaced;
    const float best = found ? *found - zero : OutOfSight;
    if (best != height) {
        rect.SetPosition({0, best});
        deafUntil = now + DeafSeconds;
        if (isWatched && isPlaced) {
            Start(engine::ui::Appear(bubble->rect));
            face->Nod();
            ui::PlaySound(ui::Sound::Woosh);
        }
    }
}

void Companion::Await(Turn& turn)
{
    // Nobody is interrupted.
    const auto next =
        std::ranges::find_if(line, [this](const Turn* other) { return other->owner != line.front()->owner; });
    auto place = line.end();
    if (!line.empty() && turn.owner == line.front()->owner) {
        place = next;
    } else if (turn.urgent) {
        place = std::find_if(next, line.end(), [](const Turn* other) { return !other->urgent; });
    }
    line.insert(place, &turn);
    pointer->Heed(line.front()->owner);
}

void Companion::Dismiss(const Turn& turn)
{
    std::erase(line, &turn);
    pointer->Heed(line.empty() ? nullptr : line.front()->owner);
}

Turn::Turn(Companion& itsCompanion, const void* itsOwner, bool isUrgent)
    : companion(itsCompanion), owner(itsOwner), urgent(isUrgent)
{
    companion->Await(*this);
}

Turn::~Turn()
{
    if (companion) {
        companion->Dismiss(*this);
    }
}

bool Turn::IsWanted() const
{
    return companion && std::ranges::any_of(companion->line, [this](const Turn* other) {
               return other->owner != owner && other->urgent;
           });
}

Speech::Speech(Companion& speaker, const Line& line) : companion(speaker)
{
    if (ui::PersistentUI* hud = ui::PersistentUI::Current()) {
        news = hud->HoldNews();
    }
    if (line.title.empty()) {
        speaker.ShowBubble(line.text, line.portrait, line.overChest);
    } else {
        speaker.ShowBig(line.title, line.text, line.portrait);
        if (ui::CloseableUIManager* windows = ui::CloseableUIManager::Current()) {
            backKey = windows->backKeyLocks.Hold();
        }
    }
}

Speech::~Speech()
{
    if (companion) {
        companion->Hide();
    }
}

} // namespace tutorial
