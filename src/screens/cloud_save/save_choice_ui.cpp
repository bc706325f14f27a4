#include "screens/cloud_save/save_choice_ui.h"

#include "core/save/game_save_file.h"
#include "core/save/persistence.h"
#include "core/session.h"
#include "engine/scene/now.h"
#include "engine/ui/registry.h"
#include "engine/ui/text.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "screens/cloud_save/save_date.h"
#include "services/analytics/events.h"
#include "services/cloud/cloud_save.h"
#include "services/play_statistics.h"
#include "ui/popups/popup_manager.h"
#include "ui/popups/quiet_moments.h"

namespace ui {

REGISTER_COMPONENT(SaveChoiceUI);

using foundation::FormatText;
using foundation::Translate;

namespace {

int Rockets(const core::GameSaveFile& save)
{
    return save.model.gameSessionModel.totalRocketsLaunched;
}

/// Who has only just come wants to know when he was here before.
engine::DateTime LastPlayedHere()
{
    constexpr double moment = 60;
    const engine::DateTime before = core::Get<services::PlayStatistics>().lastTimePlayedUtc;
    const bool hasJustCome = engine::RealNow() < moment;
    return hasJustCome && before != engine::DateTime::MinValue ? before : engine::UtcNow();
}

void Show(const engine::ui::Button& card, const core::GameSaveFile& save, engine::DateTime lastPlayed,
          bool isFarther)
{
    const auto text = [&card](const char* name) { return card.Owner().Child(name)->Get<engine::ui::Text>(); };
    text("Date")->SetText(SaveDate(lastPlayed));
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
        const auto ask = [this] { QuietMoments::Await([this] { Ask(); }); };
        subscriptions += cloudSave->OnRival.Subscribe(ask);
        subscriptions += core::GameSession::Current()->OnGameSessionInitialized.Subscribe(ask);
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
    Show(*here, *running, LastPlayedHere(), Rockets(*running) > Rockets(*rival));
    Show(*cloud, *rival, rival->metadata.updatedTime, Rockets(*rival) > Rockets(*running));
    SetCanClose(false);
    Open();
}

void SaveChoiceUI::Confirm(bool keepsCloud)
{
    const auto keep = [this, keepsCloud] {
        auto& cloudSave = core::Get<services::CloudSave>();
        keepsCloud ? cloudSave.KeepRival() : cloudSave.KeepRunning();
        SetCanClose(true);
        Close();
    };
    PopupManager::DisplayConfirmation(Translate("Main/generic_attention"),
                                      Translate(keepsCloud
                                                    ? "Main/save_popup_confirmation_description_local"
                                                    : "Main/save_popup_confirmation_description_cloud"),
                                      {Translate("Main/generic_confirm"), keep},
                                      {Translate("Main/generic_cancel")}, PopupManager::AboveEverything);
}

} // namespace ui
