#include "tutorial/companion.h"

#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "tutorial/pointer.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/persistent_ui.h"
#include "ui/worlds/worlds.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace tutorial {

REGISTER_COMPONENT(Companion);

namespace {

constexpr double LettersPerSecond = 90;
/// A page or a popup.
bool IsGameCovered()
{
    const ui::CloseableUIManager* windows = ui::CloseableUIManager::Current();
    const auto* popup =
        windows ? dynamic_cast<const ui::OverlayedCloseableUI*>(windows->CurrentOpen()) : nullptr;
    return (popup && popup->DimsGame()) || ui::Worlds::IsVisible(ui::Backdrop::Page);
}

// Where the bubble may stand, by its middle.
constexpr std::array<float, 3> BubbleHeights{1180, 760, 1500};
constexpr float HeightOnPages = 330; // over the tabs, where a list or a popup ends
constexpr float HeightOverChest = 1785;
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
    speaker->SetSource("portraits/orrin_" + portrait);
    const bool comes = !talk->IsActiveSelf();
    talk->SetActive(true);
    if (comes) {
        ui::PlaySound(ui::Sound::Woosh);
        Start(engine::ui::Appear(speaker->Owner().rect));
    }
}

void Companion::ShowBubble(const std::string& text, const std::string& portrait, bool overChest)
{
    wasRead = false;
    isOverChest = overChest;
    remark->SetText(text);
    bubble->rect->SetPosition({0, BubbleHeights.front()});
    face->SetSource("portraits/orrin_small_" + portrait);
    bubble->SetActive(true);
    ui::PlaySound(ui::Sound::Woosh);
    Start(engine::ui::Appear(bubble->rect));
}

void Companion::Hide()
{
    talk->SetActive(false);
    bubble->SetActive(false);
}

void Companion::Read()
{
    wasRead = true;
    ui::PlaySound(ui::Sound::BasicClick);
}

void Companion::OnPresent()
{
    if (talk->IsActiveSelf()) {
        words->SetVisibleCharacters(static_cast<std::uint32_t>((RealTime() - shownAt) * LettersPerSecond));
    }
    if (bubble->IsActiveSelf()) {
        // Beside what is to be touched, never over it.
        const auto target = pointer->Place();
        const auto isFree = [&](float height) {
            constexpr float reach = 250;
            return !target || target->max.y < height - reach || target->min.y > height + reach;
        };
        const float now = bubble->rect->Place().position.y;
        const ui::PersistentUI* hud = ui::PersistentUI::Current();
        if (hud && !hud->Owner().IsActiveSelf()) {
            // A chest, a leader or a new world has the stage.
            bubble->rect->SetPosition({0, isOverChest ? HeightOverChest : OutOfSight});
        } else if (IsGameCovered() && isFree(HeightOnPages)) {
            bubble->rect->SetPosition({0, HeightOnPages});
        } else if (!std::ranges::count(BubbleHeights, now) || !isFree(now)) {
            const auto* const free = std::ranges::find_if(BubbleHeights, isFree);
            bubble->rect->SetPosition({0, free == BubbleHeights.end() ? BubbleHeights.front() : *free});
        }
    }
}

Turn::Turn(Companion& speaker, bool isUrgent) : companion(speaker), urgent(isUrgent)
{
    auto& line = speaker.line;
    const auto behind = [](const Turn* other) { return !other->urgent; };
    auto place = line.end();
    if (urgent && !line.empty()) {
        place = std::find_if(line.begin() + 1, line.end(), behind); // nobody is interrupted
    }
    line.insert(place, this);
}

Turn::~Turn()
{
    if (companion) {
        std::erase(companion->line, this);
    }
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
