#include "screens/end_game/end_game_planet_ui.h"

#include "economy/balance/balance_database.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "progression/map/places.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/looks/item_picture.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(EndGamePlanetUI);

void EndGamePlanetUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("World", world);
    parts.Bind("PlanetName", nameText);
    parts.Bind("Launches", launches);
    parts.Bind("LaunchesText", launchesText);
    parts.Bind("ComingSoon", comingSoon);
}

void EndGamePlanetUI::Setup(int rocketsLaunched)
{
    const economy::BalanceDatabase& places = progression::Places();
    const auto& all = places.GetAllHangarsBalance();
    const auto next = std::ranges::find_if(
        all, [&](const economy::HangarBalance& place) { return place.rocketsToUnlock >= rocketsLaunched; });
    hasNext = next != all.end();
    comingSoon->SetActive(!hasNext);
    if (!hasNext) {
        launches->Owner().SetActive(false);
        world->SetSource(PlanetPicture(core::HangarId::Invalid));
        nameText->SetText(foundation::Translate("Main/map_unknown_zone"));
        Owner().SetActive(false);
        return;
    }
    launched = rocketsLaunched;
    const economy::HangarBalance* previous = places.GetPreviousHangar(next->hangarId);
    toUnlock = next->rocketsToUnlock;
    toUnlockPrevious = previous ? previous->rocketsToUnlock : 0;
    name = foundation::Translate(next->hangarName);
    world->SetSource(PlanetPicture(next->hangarId));
    launches->SetValue(static_cast<float>(launched - 1 - toUnlockPrevious) /
                           static_cast<float>(toUnlock - toUnlockPrevious),
                       true);
    ShowMissing(toUnlock - launched + 1);
    nameText->SetText(name);
    Owner().SetActive(false);
}

void EndGamePlanetUI::ShowMissing(int rockets)
{
    const char* term = rockets <= 0   ? "Main/end_mission_planet_unlocked"
                       : rockets == 1 ? "Main/end_mission_rockets_singular"
                                      : "Main/end_mission_rockets_plural";
    launchesText->SetText(rockets <= 0 ? foundation::FormatText(foundation::Translate(term), name)
                                       : foundation::FormatText(foundation::Translate(term), rockets, name));
}

engine::Routine EndGamePlanetUI::AnimateShow()
{
    Owner().SetActive(true);
    PlaySound(Sound::UnlockNewBase);
    co_await engine::ui::OpenPopup(Owner().rect);
    PlaySound(Sound::ConfettiFired);
}

engine::Routine EndGamePlanetUI::AnimateProgress()
{
    if (!hasNext) {
        co_return;
    }
    launches->SetValue(static_cast<float>(launched - toUnlockPrevious) /
                       static_cast<float>(toUnlock - toUnlockPrevious));
    co_await engine::Seconds{0.25};
    ShowMissing(toUnlock - launched);
    co_await engine::Seconds{0.25};
    if (launched >= toUnlock) {
        PlaySound(Sound::OpenGalaxy);
        co_await engine::ui::Pop(world->Area());
    }
}

} // namespace ui
