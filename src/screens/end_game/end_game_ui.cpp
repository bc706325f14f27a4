#include "screens/end_game/end_game_ui.h"

#include "core/game_info.h"
#include "core/session.h"
#include "economy/items/catalog.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "screens/end_game/end_game_planet_ui.h"
#include "screens/end_game/end_game_resource_reward_ui.h"
#include "screens/end_game/end_game_reward_sequence_ui.h"
#include "screens/loot_box/loot_box_manager.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/feedback/confetti.h"
#include "ui/looks/item_picture.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

namespace ui {

REGISTER_COMPONENT(EndGameUI);

EndGameUI& EndGameUI::Get()
{
    engine::Object& session = core::GameSession::Current()->Context();
    if (auto* made = session.Find<EndGameUI>()) {
        return *made;
    }
    return *engine::ui::Templates::Make("ui/end_game", &session, false).Get<EndGameUI>();
}

void EndGameUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Left", placeLeft);
    parts.Bind("NextMission", nextMission);
    parts.Bind("Continue", tapToContinue);
    parts.Bind("Box", box);
    parts.Bind("BoxPicture", boxPicture);
    parts.Bind("BoxName", boxName);
    parts.Bind("Credits", credits);
    parts.Bind("CreditsAmount", creditsAmount);
    parts.Bind("Confetti", confetti);
    parts.Bind("Planet", planet);
    parts.Bind("Resource", resource);
    parts.Bind("Track", track);
}

void EndGameUI::OnCreate()
{
    subscriptions += nextMission->OnClick.Subscribe([this] { Close(); });
}

void EndGameUI::Setup(const production::MissionPay& brought, std::function<void()> atTheEnd)
{
    pay = brought;
    endMission = std::move(atTheEnd);
    ready = false;

    if (!pay.chest.empty()) {
        boxPicture->SetSource(ItemPicture(pay.chest));
        boxName->SetText(economy::CatalogDatabase::Instance().GetCatalogItem(pay.chest).LocalizedName());
    }
    placeLeft->SetSource(PlanetPicture(core::HangarSession::Current()->Info().HangarId()));
    creditsAmount->SetText(foundation::FormatText(foundation::Translate("Main/generic_space_cash_amount"),
                                                  fmt::format("+{}", pay.credits)));
    planet->Setup(pay.launch);
    track->Setup(pay.launch - 1, true);
    resource->Setup(pay);
    // They keep their places until they are shown, so that nothing moves aside for them.
    for (const engine::Ref<engine::Object>& later : {box, credits, engine::Ref(&resource->Owner())}) {
        later->rect->SetAlpha(0);
    }
    box->SetActive(!pay.chest.empty());
    tapToContinue->SetActive(false);

    Owner().rect->SetAlpha(1);
    TakeScreen();
    OnOpen();
    Start(ShowPrizes());
}

engine::Routine EndGameUI::ShowPrizes()
{
    const auto show = [](engine::Object& card) -> engine::Routine {
        card.rect->SetAlpha(1);
        PlaySound(Sound::BuildComplete);
        co_await engine::ui::Appear(card.rect);
    };
    co_await planet->AnimateShow();
    confetti->Play();
    co_await planet->AnimateProgress();
    if (!pay.chest.empty()) {
        co_await show(*box);
    }
    co_await show(*credits);
    co_await show(resource->Owner());
    co_await resource->Animate();
    co_await track->Animate();
    tapToContinue->SetActive(true);
    ready = true;
}

void EndGameUI::Close()
{
    if (ready) {
        ready = false;
        Continue();
    }
}

void EndGameUI::Continue()
{
    const economy::ItemReference chest = production::TakePay(pay);
    if (!chest) {
        GoToNextMission();
        return;
    }
    Owner().rect->SetAlpha(0); // the chest has the screen for itself
    LootBoxManager::OpenLootBox(chest, [self = engine::Ref(this)] {
        if (self) {
            self->GoToNextMission();
        }
    });
}

void EndGameUI::GoToNextMission()
{
    PlaySound(Sound::ClosePopup);
    if (const auto end = std::exchange(endMission, nullptr)) {
        end();
    }
    Owner().SetActive(false);
}

} // namespace ui
