#include "screens/season/season_end_game_ui.h"

#include "core/session.h"
#include "economy/game_context.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "foundation/text/localization.h"
#include "production/rocket/rocket_manager.h"
#include "progression/seasons/season_manager.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/looks/item_picture.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(SeasonEndGameUI);

void SeasonEndGameUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Place", place);
    parts.Bind("Icon", icon);
    parts.Bind("Payload", payload);
    parts.Bind("Words", words);
    parts.Bind("NextMission", touch);
    parts.Bind("Continue", tapToContinue);
}

void SeasonEndGameUI::OnCreate()
{
    touch->OnClick.Always([this] { Close(); });
}

void SeasonEndGameUI::Show(core::HangarId hangar, std::function<void()> atTheEnd)
{
    core::GameSession& session = *core::GameSession::Current();
    engine::Object& made = engine::ui::Templates::Make("ui/season/rocket_end", &session.Context(), false);
    auto& screen = *made.Get<SeasonEndGameUI>();
    screen.end = std::move(atTheEnd);
    screen.place->SetSource(HangarBackground(hangar));
    screen.icon->SetSource(SeasonPicture("icon", "station"));
    screen.payload->SetSource("3d/" + production::PayloadPicture(hangar, {}));
    const bool isOpen = session.Get<progression::SeasonManager>().IsOpen();
    screen.words->SetText(foundation::Translate(isOpen && progression::SeasonManager::IsLastHangar(hangar)
                                                    ? "Main/liveops_season_finished_congratulations"
                                                    : "Main/liveops_rocket_finished_congratulations"));
    screen.TakeScreen();
    screen.Start(screen.Celebrate());
}

engine::Routine SeasonEndGameUI::Celebrate()
{
    PlaySound(Sound::UnlockNewBase);
    co_await engine::ui::OpenPopup(icon->Owner().rect);
    PlaySound(Sound::ConfettiFired);
    co_await engine::ui::Pop(payload->Owner().rect);
    tapToContinue->SetActive(true);
}

void SeasonEndGameUI::Close()
{
    if (tapToContinue->IsActiveSelf() && IsOpen()) {
        PlaySound(Sound::ClosePopup);
        if (const auto next = std::exchange(end, nullptr)) {
            next();
        }
        Owner().SetActive(false);
        Owner().Destroy();
    }
}

} // namespace ui
