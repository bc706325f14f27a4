/*
 * Shows one daily mission as a card, or the wait for the next one in its place. The owner of the
 * slot calls ShowMission or ShowWait, and the mission kept by the former decides what a tap does:
 * a complete one is claimed, another may be replaced after a question. The slot doesn't redraw
 * itself after either, but relies on being given its content again.
 */
#include "screens/missions/mission_slot.h"

#include "core/by_type.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/text/localization.h"
#include "screens/missions/mission_look.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/popups/detailed_confirmation_popup.h"

#include <fmt/format.h>

namespace ui {

REGISTER_COMPONENT(MissionSlot);

using engine::ui::ApplyStyle;
using foundation::Translate;
using progression::DailyMissionManager;

void MissionSlot::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Card", card);
    parts.Bind("Plate", plate);
    parts.Bind("Icon", icon);
    parts.Bind("Difficulty", difficulty);
    parts.Bind("Title", title);
    parts.Bind("Description", description);
    parts.Bind("Progress", progress);
    parts.Bind("ProgressText", progressText);
    parts.Bind("Reward", reward);
    parts.Bind("Action", action);
    parts.Bind("ActionName", actionName);
    parts.Bind("Waiting", waiting);
    parts.Bind("Timer", timer);
}

void MissionSlot::OnCreate()
{
    card->OnClick.Always([this] { Press(); });
}

void MissionSlot::ShowMission(std::shared_ptr<Mission> shown)
{
    // Shared ownership keeps the mission alive for Press, even if others let go of it while it is
    // shown.
    mission = std::move(shown);
    card->Owner().SetActive(true);
    waiting->SetActive(false);

    // The id has to be in the mission tables, as the entry is used without a check.
    const progression::DailyMission& kind = *progression::FindDailyMission(mission->missionId);
    ApplyStyle(*plate, DifficultyStyle(kind.difficulty));
    icon->SetSource(MissionPicture(kind));
    // One plus for each step, so a difficulty of 3 reads "+++". DifficultyStyle counts from 1 as
    // well.
    difficulty->SetText(std::string(static_cast<std::size_t>(kind.difficulty), '+'));
    title->SetText(Translate(kind.missionName));
    description->SetText(Translate(kind.missionDescription));
    // Divided as floats, since 3 / 4 in whole numbers would leave the bar empty instead of at
    // 0.75.
    progress->SetValue(static_cast<float>(mission->progress) / static_cast<float>(mission->objective));
    progressText->SetText(fmt::format("{} / {}", mission->progress, mission->objective));
    reward->Show(DailyMissionManager::RewardOf(*mission));

    const bool isComplete = DailyMissionManager::IsComplete(*mission);
    ApplyStyle(card->Owner(), isComplete ? "missionCard cardReady" : "missionCard");
    ApplyStyle(progress->Owner(), isComplete ? "greenFace" : "orangeFace");
    ApplyStyle(*action, isComplete ? "green glow" : "blue softShadow");
    actionName->SetText(Translate(isComplete ? "Main/generic_claim" : "Main/mission_replace_button"));
}

void MissionSlot::ShowWait(std::optional<engine::DateTime> end)
{
    // With no mission left, Press has nothing to act on.
    mission = nullptr;
    card->Owner().SetActive(false);
    waiting->SetActive(true);
    timer->Owner().SetActive(end.has_value());
    if (end) {
        timer->SetEnd(*end);
    }
}

void MissionSlot::Press()
{
    if (!mission) {
        return;
    }
    // Asked anew at the tap, so the mission's present state decides and not the look it was last
    // drawn with.
    if (!DailyMissionManager::IsComplete(*mission)) {
        AskToReplace();
    } else if (core::Get<DailyMissionManager>().Claim(mission->missionInstanceId)) {
        // Only a claim that the manager accepts is heard.
        PlaySound(Sound::GainHardCurrency);
    }
}

void MissionSlot::AskToReplace()
{
    // Read once, so that the price in the question is also the one handed to Replace.
    const int cost = core::Get<DailyMissionManager>().ReplaceCost();
    DetailedConfirmationPopup& question = DetailedConfirmationPopup::Get();
    question.SetTexts(Translate("Main/mission_replace_title"), Translate("Main/mission_replace_description"));
    // The answer may come when this slot already shows something else, so the action holds the id
    // and the cost, not the slot. The extra note appears only when replacing is free.
    question.Setup(
        title->Shown(),
        [id = mission->missionInstanceId, cost] { core::Get<DailyMissionManager>().Replace(id, cost); },
        {cost, core::CurrencyType::Hard}, cost == 0 ? Translate("Main/mission_replace_note") : "");
}

} // namespace ui
