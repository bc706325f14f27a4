#include "screens/screens.h"

#include "economy/remote_settings.h"
#include "engine/data/assets.h"
#include "engine/ui/templates.h"
#include "screens/loot_box/loot_box_manager.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/persistent_ui.h"

#include <fmt/format.h>

#include <filesystem>

namespace ui {

namespace {

struct Screen {
    engine::Object& (PersistentUI::*container)() const;
    const char* name; // in templates/ui/
    /// A number from afar that prefers another template: "name_2", where there is one.
    const services::RemoteConfigObject<int>* variant = nullptr;
};

/// Whoever adds a screen adds its row. Within a container, the later one lies on top; the first ones are
/// needed with the first hangar.
constexpr Screen Screens[] = {
    {&PersistentUI::RocketUIPopups, "upgrade_panel"},
    {&PersistentUI::Modals, "roulette/roulette", &economy::RemoteSettings::BoostRoulette::RouletteVariant},
    {&PersistentUI::RocketUIPopups, "boosts/boost_hub"},

    {&PersistentUI::Pages, "research/research"},
    {&PersistentUI::Pages, "missions/mission_center"},
    {&PersistentUI::Pages, "leaders/collection"},
    {&PersistentUI::Pages, "leaders/leader"},
    {&PersistentUI::Pages, "season/season"},

    {&PersistentUI::Pages, "settings/privacy_consent"},

    {&PersistentUI::Toasts, "missions/mission_toast"},
    {&PersistentUI::Toasts, "settings/other_device_toast"},

    {&PersistentUI::Pages, "shop/shop"},
    {&PersistentUI::Pages, "piggy_bank/piggy_bank"},

    {&PersistentUI::Offers, "offers/badges"},

    {&PersistentUI::Popups, "popups/item_confirmation"},
    {&PersistentUI::Popups, "popups/quit"},
    {&PersistentUI::Popups, "settings/settings"},
    {&PersistentUI::Popups, "settings/languages"},
    {&PersistentUI::Popups, "settings/achievements"},
    {&PersistentUI::Popups, "settings/cloud_save"},
    {&PersistentUI::Popups, "friends/friends"},
    {&PersistentUI::Popups, "friends/portraits"},
    {&PersistentUI::Popups, "season/pass"},

    {&PersistentUI::Modals, "rewards/idle_reward", &economy::RemoteSettings::IdleReward::IdleRewardVariant},
    {&PersistentUI::Modals, "rewards/instant_boost"},
    {&PersistentUI::Modals, "rewards/gift"},
    {&PersistentUI::Modals, "offers/bundles"},
    {&PersistentUI::Modals, "offers/piggy_bank"},
    {&PersistentUI::Modals, "offers/no_ads"},
    {&PersistentUI::Modals, "offers/item"},
    {&PersistentUI::Modals, "settings/save_choice"},

    {&PersistentUI::Overlays, "shop/confirmation"},
    {&PersistentUI::Overlays, "shop/chances"},
    {&PersistentUI::Overlays, "roulette/chances"},
    {&PersistentUI::Overlays, "shop/purchase_sheet"},
    {&PersistentUI::Overlays, "piggy_bank/levels"},
    {&PersistentUI::Overlays, "popups/currency_confirmation"},
    {&PersistentUI::Overlays, "popups/detailed_confirmation"},
    {&PersistentUI::Overlays, "popups/no_money"},
    {&PersistentUI::Overlays, "sponsor_card"},
};

std::string TemplateOf(const Screen& screen)
{
    std::string path = std::string("ui/") + screen.name;
    if (screen.variant) {
        std::string wanted = fmt::format("{}_{}", path, screen.variant->Value());
        if (std::filesystem::exists(engine::AssetPath("templates/" + wanted + ".xml"))) {
            return wanted;
        }
    }
    return path;
}

} // namespace

std::vector<std::function<void()>> ScreenMakers(PersistentUI& hud)
{
    std::vector<std::function<void()>> makers;
    for (const Screen& screen : Screens) {
        makers.emplace_back([&hud, &screen] {
            const engine::Object& made =
                engine::ui::Templates::Make(TemplateOf(screen), &(hud.*screen.container)(), false);
            for (HudScreen* connected : made.FindAll<HudScreen>()) {
                connected->Connect(hud);
            }
        });
    }
    makers.emplace_back([&hud] {
        if (const FeedbackManager* feedback = FeedbackManager::Current()) {
            hud.Owner().Get<CloseableUIManager>()->closeWhatCoversAll = [] {
                ItemEarnedFeedback& prizes = FeedbackManager::Current()->ItemEarned();
                const bool covers = prizes.IsVisible();
                if (covers) {
                    prizes.Close();
                }
                return covers;
            };
            feedback->ItemEarned().openLootBox = [](const std::string& boxId,
                                                    const economy::OpenedItems& contents) {
                LootBoxManager::OpenLootBox(boxId, contents);
            };
        }
    });
    return makers;
}

} // namespace ui
