/*
 * Shows one resource with its level, where it is found, the progress to its next goal and what
 * that pays. Show takes all of it from the objective manager and lets the card be tapped only when
 * the goal can be claimed. The tap hands the claim to that manager, and the card changes when Show
 * is called again.
 */
#include "screens/missions/supply_card.h"

#include "core/session.h"
#include "economy/balance/hangar_name.h"
#include "economy/currency/currency.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "progression/artifacts/artifact_objective_manager.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/looks/item_picture.h"

#include <fmt/format.h>

namespace ui {

REGISTER_COMPONENT(SupplyCard);

using engine::ui::ApplyStyle;
using progression::ArtifactObjectiveManager;

void SupplyCard::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Icon", icon);
    parts.Bind("Level", level);
    parts.Bind("Title", title);
    parts.Bind("Description", description);
    parts.Bind("Progress", progress);
    parts.Bind("ProgressText", progressText);
    parts.Bind("Reward", reward);
    parts.Bind("Action", action);
}

void SupplyCard::OnCreate()
{
    // Set up once, yet it reads the resource at the tap, so it claims for whichever one Show was
    // last given.
    Card().OnClick.Always([this] {
        PlaySound(Sound::GainHardCurrency);
        // Nothing is checked here: Show has made the button interactable only if CanUpgrade
        // agreed.
        core::Get<ArtifactObjectiveManager>().UpgradeResource(resource);
    });
}

void SupplyCard::Show(core::ArtifactResource shown)
{
    // Stored first, as Places reads it further down.
    resource = shown;
    const ArtifactObjectiveManager& objectives = core::Get<ArtifactObjectiveManager>();
    const progression::ArtifactResourceGoal& goal = objectives.CurrentGoal(resource);
    const int current = objectives.CurrentProgress(resource);
    icon->SetSource(ResourcePicture(resource));
    level->SetText(foundation::FormatText(foundation::Translate("Main/upgrade_ui_level_abbreviation"),
                                          objectives.GetProgressByResourceId(resource).upgradeCount));
    title->SetText(economy::ToLocalizedString(resource));
    description->SetText(Places());
    // A goal of 0 is divided by as 1, so the bar gets a number it can show. The text below keeps
    // the goal as it is.
    progress->SetValue(static_cast<float>(current) / static_cast<float>(std::max(1, goal.goalValue)));
    progressText->SetText(fmt::format("{} / {}", current, goal.goalValue));
    reward->Show(economy::Reward(goal.reward));

    // The manager's answer decides, not a comparison of the two numbers above, and the button and
    // all three styles follow it together.
    const bool isReady = objectives.CanUpgrade(resource);
    Card().SetInteractable(isReady);
    ApplyStyle(Owner(), isReady ? "missionCard supplyCard cardReady" : "missionCard supplyCard");
    ApplyStyle(progress->Owner(), isReady ? "greenFace" : "blueFace");
    ApplyStyle(*action, isReady ? "green glow" : "grey softShadow");
}

std::string SupplyCard::Places() const
{
    std::string places;
    // The resource needs an entry in this map, since at() doesn't make one.
    for (const core::HangarId hangar :
         core::Get<ArtifactObjectiveManager>().ResourcesByPlanet().at(resource)) {
        // A hangar that the game session doesn't have is still listed, but without giving away its
        // name.
        const bool isKnown = core::GameSession::Current()->Hangar(hangar) != nullptr;
        foundation::AddToList(places, isKnown ? economy::ToLocalizedName(hangar) : "???");
    }
    return places;
}

} // namespace ui
