#include "screens/friends/portraits_ui.h"

#include "core/session.h"
#include "economy/player/player.h"
#include "engine/ui/button.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/templates.h"
#include "screens/friends/face_ui.h"
#include "ui/audio/sound_effects_manager.h"

namespace ui {

REGISTER_COMPONENT(PortraitsUI);

void PortraitsUI::OnEnable()
{
    OverlayedCloseableUI::OnEnable();
    if (!core::GameSession::Current()) {
        return;
    }
    // He may have got new ones since.
    for (const auto& portrait :
         economy::Player::Current().inventory.ItemsOf(economy::ItemClass::ProfilePortrait)) {
        const std::string& id = portrait->itemId;
        if (portraits->Child(id)) {
            continue;
        }
        engine::Object& choice = engine::ui::Templates::Make("ui/friends/portrait", portraits.Get());
        choice.SetName(id);
        choice.Find<FaceUI>()->ShowPortrait(id);
        choice.Get<engine::ui::Button>()->OnClick.Always([this, id] {
            PlaySound(Sound::BasicClick);
            core::Get<services::People>().ChangePortrait(id);
            Mark();
        });
    }
    Mark();
}

void PortraitsUI::Mark()
{
    const std::string chosen = core::Get<services::People>().Me().progress.portraitId;
    for (const auto& choice : portraits->Children()) {
        const bool isChosen = choice->Name() == chosen;
        engine::ui::ApplyStyle(*choice, isChosen ? "portraitChosen" : "portrait");
        choice->Child("Chosen")->SetActive(isChosen);
    }
}

} // namespace ui
