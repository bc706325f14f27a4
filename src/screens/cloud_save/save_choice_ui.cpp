#include "screens/cloud_save/save_choice_ui.h"

#include "core/save/persistence.h"
#include "core/session.h"
#include "engine/scene/now.h"
#include "engine/ui/registry.h"
#include "engine/ui/text.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "services/analytics/events.h"
#include "services/cloud/cloud_save.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/popups/popup_manager.h"

#include <fmt/format.h>

namespace ui {

REGISTER_COMPONENT(SaveChoiceUI);

using foundation::FormatText;
using foundation::Translate;

namespace {

int Rockets(const core::GameSaveFile& save)
{
    return save.model.gameSessionModel.totalRocketsLaunched;
}

void Show(const engine::ui::Button& card, const core::GameSaveFile& save, bool isFarther)
{
    const auto text = [&card](const char* name) { return card.Owner().Child(name)->Get<engine::ui::Text>(); };
    const engine::DateTime stored = save.metadata.updatedTime;
    const engine::DateTime time =
        (stored == engine::DateTime::MinValue ? engine::UtcNow() : stored).ToLocalTime();
    text("Date")->SetText(fmt::format("{:04}-{:02}-{:02}  {:02}:{:02}", time.Year(), time.Month(), time.Day(),
                                      time.Hour(), time.Minute()));
    text("Rockets")->SetText(FormatText(Translate("Main/save_popup_launched"), Rockets(save)));
    text("Coins")->SetText(save.model.playerModel.softCurrency.totalEarned.ToNiceString());
    card.Owner().Child("Farther")->SetActive(isFarther);
}

} // namespace

void SaveChoiceUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Saves/Here", here);
    parts.Bind("Saves/Cloud", cloud);
}

void SaveChoiceUI::Connect(PersistentUI&)
{
    if (auto* cloudSave = core::Find<services::CloudSave>()) {
        subscriptions += cloudSave->OnRival.Subscribe([this] { Ask(); });
        subscriptions += core::GameSession::Current()->OnGameSessionInitialized.Subscribe([this] { Ask(); });
    }
}

void SaveChoiceUI::OnCreate()
{
    here->OnClick.Always([this] { Confirm(false); });
    cloud->OnClick.Always([this] { Confirm(true); });
}

void SaveChoiceUI::Ask()
{
    const auto rival = core::Get<services::CloudSave>().Rival();
    if (!rival) {
        return;
    }
    const auto running = core::Persistence::SaveFile();
    services::Analytics::CloudSaveConflict(*running, *rival);
    Show(*here, *running, Rockets(*running) > Rockets(*rival));
    Show(*cloud, *rival, Rockets(*rival) > Rockets(*running));
    SetCanClose(false);
    backKeyLock = CloseableUIManager::Current()->backKeyLocks.Hold();
    Open();
}

void SaveChoiceUI::Confirm(bool keepsCloud)
{
    PopupManager::DisplayConfirmation(
        Translate("Main/generic_attention"),
        Translate(keepsCloud ? "Main/save_popup_confirmation_description_local"
                             : "Main/save_popup_confirmation_description_cloud"),
        {},
        [this, keepsCloud] {
            auto& cloudSave = core::Get<services::CloudSave>();
            keepsCloud ? cloudSave.KeepRival() : cloudSave.KeepRunning();
            backKeyLock = {};
            SetCanClose(true);
            Close();
        },
        Translate("Main/generic_cancel"), Translate("Main/generic_confirm"), PopupManager::AboveEverything);
}

} // namespace ui
