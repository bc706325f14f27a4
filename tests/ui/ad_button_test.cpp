/*
 * Plays an ad button against a stub provider to see when it can be pressed and what it says. The
 * stub answers from static flags, and a real AdManager, published by a small session, stands
 * between it and the button. Each subcase activates the screen only after its own preparation.
 */
#include "core/save/game_save_file.h"
#include "economy/game_fixture.h"
#include "economy/items/item_ids.h"
#include "engine/scene/world.h"
#include "engine/ui/templates.h"
#include "foundation/routine/coroutine_runner.h"
#include "services/ads/ad_manager.h"
#include "ui/ads/ad_button_ui.h"

#include <doctest/doctest.h>

namespace {

// Has an ad when it is told so.
struct Provider final : services::IAdProvider {
    std::string Name() const override { return "Provider"; }
    bool IsShowing() const override { return false; }
    engine::Routine Initialize() override { co_return; }
    // Counts and leaves ready alone: a request brings no ad by itself, the test decides when one
    // arrives.
    void LoadAd(services::AdType) override { ++loads; }
    void LoadAllAds() override {}
    void ShowAd(const std::string&, std::function<void()>, services::AdType) override {}
    void PruneAllExpiredAds(bool) override {}
    void ShowPrivacySettings() override {}
    bool IsReady(services::AdType) const override { return ready; }
    bool IsGDPRUser() const override { return false; }

    // Static, since the provider is made inside a factory and the test holds no pointer to it.
    static inline bool ready = false;
    static inline int loads = 0;
};

struct Device : core::ApplicationSession {
    Device() { Put(&ads); }
    void Reload() override {}
    void ReloadWithNewSave(std::shared_ptr<core::GameSaveFile>) override {}

    engine::World world;
    // Members are built from top to bottom, and ads takes the runner, so the runner must stand
    // before it.
    foundation::CoroutineRunner& runner = engine::Object::Create("Ads").Add<foundation::CoroutineRunner>();
    services::AdManager ads{
        runner, OnPause, {.makeDefaultProvider = [] { return std::make_unique<Provider>(); }}};
};

} // namespace

TEST_CASE("The ad button can be pressed while there is an ad, and always by a player without ads")
{
    Device device;
    GameFixture game;
    Provider::ready = false;
    // Statics outlive the body, which doctest runs anew for each subcase: a 1 left by the first
    // would spoil the second's check for 0.
    Provider::loads = 0;
    device.ads.Initialize(false);
    engine::Object& screen = engine::ui::Templates::Make("ui/rewards/idle_reward", nullptr, false);
    auto& button = *screen.Find<ui::AdButtonUI>();
    engine::Object& beside = *screen.Child("CurrencyBoost");
    button.Setup("Watch");

    SUBCASE("with ads")
    {
        screen.SetActive(true);
        CHECK_FALSE(button.Button().IsInteractable());
        CHECK(button.Text().Shown() != "Watch");
        CHECK(Provider::loads == 1);
        Provider::ready = true;
        // The flag by itself calls nobody; the button reacts to this announcement.
        device.ads.OnAvailabilityChanged(true);
        CHECK(button.Button().IsInteractable());
        CHECK(button.Text().Shown() == "Watch");
        CHECK(beside.IsActive());

        screen.SetActive(false);
        Provider::ready = false;
        device.ads.OnAvailabilityChanged(false);
        // A hidden button must not ask for another ad, so the count stays where the first showing
        // left it.
        CHECK(Provider::loads == 1);
    }
    SUBCASE("without ads")
    {
        game.owner.inventory.Add(economy::ItemIds::NoAds);
        screen.SetActive(true);
        device.ads.OnAvailabilityChanged(false);
        CHECK(button.Button().IsInteractable());
        CHECK(button.Text().Shown() == "Collect");
        CHECK_FALSE(beside.IsActive());
        CHECK(Provider::loads == 0);
    }
}
