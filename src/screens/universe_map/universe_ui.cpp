#include "screens/universe_map/universe_ui.h"

#include "engine/animation/easing.h"
#include "engine/scene/world.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "production/camera/camera_drag.h"
#include "screens/universe_map/galaxy/galaxy.h"
#include "screens/universe_map/universe_map.h"
#include "ui/hud/persistent_ui.h"

namespace ui {

REGISTER_COMPONENT(UniverseUI);

void UniverseUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Cards", cards);
    parts.Bind("Unknown", unknown);
    parts.Bind("UpperBar", upperBar);
    parts.Bind("LowerBar", lowerBar);
    parts.Bind("Title", title);
    parts.Bind("Confetti", confetti);
}

void UniverseUI::Setup(UniverseMap& itsMap)
{
    map = itsMap;
    unknown->camera = map->Drag().Owner().Get<engine::Camera>();
    unknown->SetPivot(&map->Galaxy().Unknown().Owner());
    map->Galaxy().Unknown().OnClick.Always([this] { Start(engine::ui::Pop(unknown->Owner().rect)); });
    subscriptions += cardsHidden.OnChange().Subscribe([this] {
        cards->SetActive(!cardsHidden.IsHeld());
        engine::World::Current().Watch(); // the guide goes by what they offer
    });
}

HangarCard* UniverseUI::GetCard(core::HangarId hangar)
{
    engine::Ref<HangarCard>& card = byHangar[hangar];
    Planet* planet = map->Galaxy().GetPlanet(hangar);
    if (!card && planet) {
        card =
            engine::ui::Templates::Make("ui/universe_map/hangar_card", cards.Get(), false).Get<HangarCard>();
        card->Setup(*map, *planet);
    }
    return card.Get();
}

void UniverseUI::OnStart()
{
    if (map) {
        Start(PrepareScrolling());
    }
}

// One place at a time while the player still looks at the first ones, so that no throw of the map stumbles.
engine::Routine UniverseUI::PrepareScrolling()
{
    for (const auto& planet : map->Galaxy().Planets()) {
        co_await engine::RealSeconds{0.1};
        if (planet->State() != progression::HangarState::Hidden) {
            planet->Prepare();
            GetCard(planet->hangar);
        }
    }
}

void UniverseUI::OnPresent()
{
    const bool isAlone = !map; // somebody looks at the template
    if (isAlone || cardsHidden.IsHeld()) {
        return;
    }
    for (const auto& planet : map->Galaxy().Planets()) {
        const bool isSeen = planet->IsInView() && planet->State() != progression::HangarState::Hidden;
        if (isSeen || byHangar.contains(planet->hangar)) {
            GetCard(planet->hangar)->SetInView(isSeen);
        }
    }
}

void UniverseUI::OnBeginDrag(engine::input::Touch& touch)
{
    map->Drag().TakeOver(touch);
}

engine::Routine UniverseUI::SetCinematicMode(bool active)
{
    constexpr double duration = 1;
    if (active) {
        hud = PersistentUI::Current()->Hide();
        cinematicCards = HideCards();
    }
    const auto slide = [this, active](float share) {
        const float out = engine::ease::InOutSine(active ? 1 - share : share);
        upperBar->rect->SetLift(out * upperBar->rect->Size().y);
        lowerBar->rect->SetLift(-out * lowerBar->rect->Size().y);
    };
    slide(0);
    upperBar->SetActive(true);
    lowerBar->SetActive(true);
    co_await engine::During{duration, slide};
    if (!active) {
        EndCinematic();
    }
}

void UniverseUI::EndCinematic()
{
    upperBar->SetActive(false);
    lowerBar->SetActive(false);
    hud.End();
    cinematicCards.End();
}

void UniverseUI::ShowTitle(const std::string& text, double delay, double seconds)
{
    naming.Stop();
    title->Owner().SetActive(false);
    naming = Start([=, this]() -> engine::Routine {
        co_await engine::Seconds{delay};
        title->SetText(text);
        title->Owner().SetActive(true);
        co_await engine::ui::OpenPopup(title->Owner().rect);
        co_await engine::Seconds{seconds};
        co_await engine::ui::Fade(title->Owner().rect, 0, 0.3);
        title->Owner().SetActive(false);
    });
}

} // namespace ui
