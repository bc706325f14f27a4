#include "ui/hud/persistent_ui.h"

#include "core/session.h"
#include "economy/player/player.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/mission/mission_events.h"
#include "screens/hangar/rocket_ui.h"
#include "screens/hud/header_button.h"
#include "screens/settings/quit_game_ui.h"
#include "screens/settings/settings_ui.h"
#include "services/play_statistics.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/currency_ui.h"

#include <string>
#include <utility>
#include <vector>

namespace ui {

REGISTER_COMPONENT(PersistentUI);

PersistentUI* PersistentUI::Current()
{
    const core::GameSession* session = core::GameSession::Current();
    return session ? session->Find<PersistentUI>() : nullptr;
}

void PersistentUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Header", header);
    parts.Bind("Pages", pages);
    parts.Bind("Footer", footer);
    parts.Bind("ObjectiveManagerUI", objective);
    parts.Bind("Body", body);
    parts.Bind("RocketUIPopups", rocketUIPopups);
    parts.Bind("Popups", popups);
    parts.Bind("Modals", modals);
    parts.Bind("Overlays", overlays);
    parts.Bind("BlackOverlay", blackOverlay);
}

void PersistentUI::Initialize()
{
    MakeScreens();
    const auto showGems = [this](int) {
        Find<AdCurrencyUI>()->Owner().SetActive(AdCurrencyUI::ShouldBeSetActive());
    };
    showGems(0);
    subscriptions += economy::Player::Current().adCurrencyWallet.OnChange.Subscribe(showGems);
    // A launch has hidden most of it.
    subscriptions += core::Get<production::MissionEvents>().OnMissionStart.Subscribe([this] { EnableAll(); });
    subscriptions += core::ApplicationSession::Current()->OnPause.Subscribe(
        [](bool) { core::Get<services::PlayStatistics>().ResetSessionTime(); });
}

void PersistentUI::MakeScreens()
{
    const std::pair<engine::Object*, std::vector<const char*>> screens[] = {
        {rocketUIPopups.Get(), {"upgrade_panel", "boosts/boost_hub"}},
        {popups.Get(),
         {"popups/item_confirmation", "popups/quit", "settings/settings", "settings/languages"}},
        {modals.Get(), {"rewards/idle_reward"}},
        {overlays.Get(), {"popups/currency_confirmation", "popups/no_money"}},
    };
    for (const auto& [container, names] : screens) {
        for (const std::string name : names) {
            engine::ui::Templates::Make("ui/" + name, container, false);
        }
    }
    Find<OpenSettingsButton>()->SetScreen([this] { Find<SettingsUI>()->Open(); });
    Owner().Get<CloseableUIManager>()->OnNothingToClose.Always([this] { Find<QuitGameUI>()->Open(); });
}

void PersistentUI::OpenCurrencyShop() const
{
    if (openCurrencyShop) {
        openCurrencyShop();
    }
}

void PersistentUI::PrepareToLaunch()
{
    for (const engine::Ref<engine::Object>& container : {objective, footer, body}) {
        container->SetActive(false);
    }
}

void PersistentUI::SetElementsActive(bool active)
{
    for (const engine::Ref<engine::Object>& container : {header, objective, footer, body}) {
        container->SetActive(active);
    }
}

void PersistentUI::SetWorldVisible(bool visible)
{
    if (core::HangarSession* hangar = core::HangarSession::Current();
        hangar && hangar->Find<production::HangarCameraManager>()) {
        hangar->Get<production::HangarCameraManager>().SetRocketUICameraEnabled(visible);
        if (hangar->Find<RocketUI>()) {
            hangar->Get<RocketUI>().Owner().SetActive(visible);
        }
    }
    body->SetActive(visible);
    objective->SetActive(visible);
}

} // namespace ui
