#include "tutorial/companion.h"

#include "core/by_type.h"
#include "engine/scene/now.h"
#include "engine/ui/canvas.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"
#include "production/view/upgrade_pivot.h"
#include "tutorial/free_place.h"
#include "tutorial/guide.h"
#include "tutorial/in_view.h"
#include "tutorial/pointer.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/persistent_ui.h"

#include <algorithm>
#include <utility>

namespace tutorial {

REGISTER_COMPONENT(Companion);

namespace {

constexpr double LettersPerSecond = 90;
/// A tap that comes sooner was meant for something else, or only for the end of the typing.
constexpr double DeafSeconds = 0.5;

} // namespace

void Companion::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Talk", talk);
    parts.Bind("Talk/Name", name);
    parts.Bind("Talk/Board", board);
    parts.Bind("Words", words);
    parts.Bind("Talk/End", end);
    parts.Bind("Speaker", speaker);
    parts.Bind("Bubble", bubble);
}

void Companion::OnCreate()
{
    pointer = Owner().Get<Pointer>();
    bubble->Setup(*pointer);
    // Both views go on with a tap.
    for (engine::ui::TouchArea* area : Owner().FindAll<engine::ui::TouchArea>()) {
        area->OnClick.Always([this] { Read(); });
    }
}

void Companion::ShowBig(const std::string& title, const std::string& text, const std::string& portrait)
{
    wasRead = false;
    shownAt = engine::RealNow();
    name->SetText(title);
    words->SetText(text);
    words->SetVisibleCharacters(0);
    speaker->Show(portrait);
    const bool comes = !talk->IsActiveSelf();
    talk->SetActive(true);
    if (comes) {
        ui::PlaySound(ui::Sound::Woosh);
        TakeSide();
        Start(engine::ui::Appear(speaker->Owner().rect));
        speaker->Greet();
    }
}

// He stands at the right, or at the left where he hides less that is worth seeing. In the hangar that is
// always the left: the crews' buttons hang in the middle, the leader and the rocket stand beyond.
void Companion::TakeSide()
{
    constexpr float margin = 12;
    engine::ui::Rect& figure = *speaker->Owner().rect;
    const float height = figure.Place().position.y;
    figure.SetPosition({-margin, height});
    const glm::vec2 across(talk->rect->Size().x - figure.Size().x - 2 * margin, 0);
    isInHangar = Guide::IsCalm();
    bool isLeft = isInHangar;
    if (isInHangar) {
        ShowGroundFloor();
    } else {
        const engine::ui::Bounds right = figure.CanvasBounds();
        const Crowd seen{.texts = WorthSeeing(), .buttons = {}};
        isLeft = seen.Under({right.min - across, right.max - across}) < seen.Under(right);
    }
    if (isLeft) {
        figure.SetPosition({-margin - across.x, height});
    }
}

// Over his board, as over the panel of a crew: most of what he speaks of is there.
void Companion::ShowGroundFloor()
{
    constexpr float duration = 0.12f;
    const float height = board->CanvasBounds().max.y - engine::ui::PictureBounds().min.y;
    const auto& deliverer = *core::Get<production::Mission>().deliverer;
    core::Get<production::HangarCameraManager>().ShowAbovePanel(
        glm::vec2(production::UpgradePivot(deliverer).WorldPosition()), height, duration);
}

void Companion::ShowBubble(const std::string& text, const std::string& portrait, bool overChest)
{
    wasRead = false;
    bubble->Show(text, portrait, overChest);
}

void Companion::Hide()
{
    auto* camera = core::Find<production::HangarCameraManager>();
    if (std::exchange(isInHangar, false) && camera) {
        camera->EndPanel();
    }
    talk->SetActive(false);
    bubble->Owner().SetActive(false);
}

bool Companion::IsTyping() const
{
    return talk->IsActiveSelf() && (engine::RealNow() - shownAt) * LettersPerSecond < words->Characters();
}

void Companion::Read()
{
    if (engine::RealNow() < deafUntil || bubble->HasJustMoved()) {
        return;
    }
    ui::PlaySound(ui::Sound::BasicClick);
    if (IsTyping()) {
        shownAt -= words->Characters() / LettersPerSecond;
        deafUntil = engine::RealNow() + DeafSeconds;
    } else {
        wasRead = true;
    }
}

void Companion::OnPresent()
{
    if (talk->IsActiveSelf()) {
        words->SetVisibleCharacters(
            static_cast<std::uint32_t>((engine::RealNow() - shownAt) * LettersPerSecond));
        end->SetActive(!IsTyping());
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
    if (ui::CloseableUIManager* windows = ui::CloseableUIManager::Current(); windows && !line.title.empty()) {
        backKey = windows->backKeyLocks.Hold();
    }
    Say(line);
}

void Speech::Say(const Line& line)
{
    if (!companion) {
        return;
    }
    if (line.title.empty()) {
        companion->ShowBubble(line.text, line.portrait, line.overChest);
    } else {
        companion->ShowBig(line.title, line.text, line.portrait);
    }
}

Speech::~Speech()
{
    if (companion) {
        companion->Hide();
    }
}

} // namespace tutorial
