/*
 * Shows the chosen leader with the actions open to him and carries them out. Show stores him and
 * Refresh derives the buttons from his state; the click handlers use the stored leader unchecked,
 * so Show must come before a tap can. Assigning and unassigning go to the SuperWorkerManager, and
 * the card doesn't call Refresh after them by itself.
 */
#include "screens/leaders/selected_leader_card.h"

#include "core/by_type.h"
#include "engine/ui/registry.h"
#include "engine/ui/touch.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/leaders/collection_center.h"
#include "screens/leaders/leader_card.h"
#include "screens/leaders/leader_level_up.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/looks/item_picture.h"
#include "ui/popups/popup_manager.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(SelectedWorkerCard);

using foundation::Translate;
using production::CollectionCenter;
using production::SuperWorkerManager;

namespace {

/// Over the HUD and its pages.
constexpr int QuestionOrder = 20;

} // namespace

void SelectedWorkerCard::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Portrait", portrait);
    parts.Bind("Name", name);
    parts.Bind("Workplace", workplace);
    parts.Bind("Info", info);
    parts.Bind("Upgrade", upgrade);
    parts.Bind("Unlock", unlock);
    parts.Bind("Assign", assign);
    parts.Bind("Unassign", unassign);
}

void SelectedWorkerCard::OnCreate()
{
    for (const auto& button : {info, upgrade}) {
        button->OnClick.Always([this] { OnInfo(*leader); });
    }
    unlock->OnClick.Always([this] { LevelUp(*leader); });
    assign->OnClick.Always([this] {
        Assign();
        // Who taps twice doesn't mean to call him back, though that button comes in this one's place.
        engine::input::Touches::Get().Uncover(assign->Owner());
    });
    unassign->OnClick.Always([this] {
        PlaySound(Sound::Woosh);
        core::Get<SuperWorkerManager>().RemoveFromCurrentHangar(leader->Id());
    });
}

// Keeps the address and no copy, so the view has to live for as long as the card may use it.
void SelectedWorkerCard::Show(const production::SuperWorkerView& chosen)
{
    leader = &chosen;
    portrait->SetSource(ItemPicture(leader->Id()));
    name->SetText(leader->Name());
    Refresh();
    Owner().SetActive(true);
}

// Of info, upgrade and unlock exactly one is on: info while he isn't ready, otherwise upgrade or
// unlock, depending on whether he is unlocked. Assign needs an unlocked leader who doesn't work in
// the selected hangar.
void SelectedWorkerCard::Refresh()
{
    const bool isHere = leader->IsUnlocked();
    const bool isReady = leader->IsReady();
    const bool worksHere =
        leader->IsAssigned() && leader->CurrentHangar() == core::Get<CollectionCenter>().SelectedHangar();
    ShowWorkplace(*workplace, *leader);
    info->Owner().SetActive(!isReady);
    upgrade->Owner().SetActive(isReady && isHere);
    unlock->Owner().SetActive(isReady && !isHere);
    assign->Owner().SetActive(isHere && !worksHere);
    unassign->Owner().SetActive(worksHere);
    portrait->Area().SetGrey(!isHere && !isReady);
}

// Asks first only if he has a hangar and somebody works in the selected one. A leader without a
// hangar is sent there at once, even if it is taken.
void SelectedWorkerCard::Assign() const
{
    auto& leaders = core::Get<SuperWorkerManager>();
    const core::HangarId hangar = core::Get<CollectionCenter>().SelectedHangar();
    // May run from the popup long after Assign has returned, so it holds copies of the id and the
    // hangar: by then the card could show another leader.
    const auto send = [&leaders, id = leader->Id(), hangar] {
        leaders.ChangeHangar(id, hangar);
        PlaySound(Sound::BuildComplete);
    };
    const auto& everybody = leaders.AllSuperWorkers();
    const auto there = std::ranges::find_if(
        everybody, [&](const auto& entry) { return entry.second->CurrentHangar() == hangar; });
    if (!leader->IsAssigned() || there == everybody.end()) {
        send();
        return;
    }
    // The two would change places: that touches another hangar as well.
    const auto* other = core::Get<CollectionCenter>().GetSuperWorkerInfo(there->first);
    PopupManager::DisplayConfirmation(Translate("Main/collection_unassign_leader_title"),
                                      foundation::FormatText(Translate("Main/collection_unassign_leader"),
                                                             other ? other->Name() : "", leader->Name()),
                                      {Translate("Main/generic_yes"), send}, {Translate("Main/generic_no")},
                                      QuestionOrder);
}

} // namespace ui
