#include "ui/feedback/feedback_manager.h"

#include "core/session.h"
#include "economy/player/player.h"
#include "engine/ui/pick.h"
#include "engine/ui/registry.h"
#include "shop/store.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/feedback/confetti.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/feedback/ui_fake_particles.h"
#include "ui/hud/persistent_ui.h"
#include "ui/hud/stage_over_game.h"

namespace ui {

REGISTER_COMPONENT(FeedbackManager);

using core::CurrencyType;

namespace {
FeedbackManager* current = nullptr;

/// Nothing lies over it.
bool IsInSight(const engine::ui::Button& button)
{
    const engine::Object* seen =
        button.IsRunning() ? engine::ui::PickElement(button.Area().CanvasBounds().Centre()) : nullptr;
    while (seen && seen != &button.Owner()) {
        seen = seen->Parent();
    }
    return seen;
}
} // namespace

FeedbackManager* FeedbackManager::Current()
{
    return current;
}

void FeedbackManager::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Particles", particles);
    parts.Bind("LoadingOverlay", loadingOverlay);
    parts.Bind("Confetti", confetti);
    parts.Bind("ItemEarned", itemEarned);

    const auto make = [&](const char* name, Sound arrival) {
        engine::ui::Rect& area = engine::ui::Rect::Create(name, particles.Get());
        area.Stretch();
        return &area.Owner().Add<UIFakeParticles>(arrival);
    };
    currencyParticles[CurrencyType::Soft] = make("SoftParticles", Sound::ArriveSoft);
    currencyParticles[CurrencyType::Hard] = make("HardParticles", Sound::ArriveHard);
    currencyParticles[CurrencyType::Ad] = make("AdParticles", Sound::ArriveAd);
    currencyParticles[CurrencyType::Skill] = make("SkillParticles", Sound::ArriveSkill);
    piggyParticles = make("PiggyParticles", Sound::ArriveHard);
}

void FeedbackManager::OnCreate()
{
    if (auto* store = core::Find<shop::IStore>()) {
        subscriptions +=
            store->OnProcessing.Subscribe([this](bool isBusy) { loadingOverlay->SetActive(isBusy); });
    }
    current = this;
    subscriptions += Worlds::OnChange().Subscribe([this] { SetParticlesActive(!StageOverGame::IsOpen()); });
    if (core::GameSession::Current()) {
        subscriptions += economy::Player::Current().piggyBank.OnRewardIncrease.Subscribe(
            [this](int increase, const economy::SourcePosition& from) { FeedPiggyBank(increase, from); });
    }
}

void FeedbackManager::OnDestroy()
{
    current = nullptr;
}

void FeedbackManager::FeedPiggyBank(int increase, const economy::SourcePosition& from) const
{
    // The bank stands in the shop.
    const CommandTableTab& shop = PersistentUI::Current()->Find<CommandTableUI>()->ShopTab();
    if (!shop.Locked() && IsInSight(shop.TabButton())) {
        piggyParticles->SetDestination(shop.TabButton().Area(), "cash");
        piggyParticles->CreateAndPlay(increase, from);
    }
}

UIFakeParticles& FeedbackManager::Particles(CurrencyType currency) const
{
    return *currencyParticles.at(currency == CurrencyType::SeasonSoft ? CurrencyType::Soft : currency);
}

void FeedbackManager::SetParticlesActive(bool active)
{
    particles->SetActive(active);
}

void FeedbackManager::ShowConfetti()
{
    confetti->Play();
}

} // namespace ui
