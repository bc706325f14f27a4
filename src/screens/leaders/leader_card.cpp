/*
 * Draws a leader's card and holds the helpers for level, progress and workplace that take any
 * leader's view, so other screens can show the same. Setup keeps a pointer to the view, and
 * UpdateCard reads it anew each time. The card listens to no changes of its leader, so whoever
 * owns it has to call UpdateCard after one.
 */
#include "screens/leaders/leader_card.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/balance/hangar_name.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "ui/looks/item_picture.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(WorkerCollectionCard);

using production::SuperWorkerView;

void ShowCards(ProgressUI& bar, const SuperWorkerView& leader)
{
    // There is no next level to collect for at the maximum, so a word replaces the count.
    if (leader.IsMaxLevel()) {
        bar.SetMaximum(foundation::Translate("Main/main_ui_fuel_max"));
    } else {
        bar.SetProgress(leader.CurrentCardAmountCapped(), leader.CurrentBalance().cardUpgradeCost);
    }
}

void ShowWorkplace(engine::Object& sign, const SuperWorkerView& leader)
{
    sign.SetActive(leader.IsAssigned());
    // The hangar is asked for only when he has one. Any sign passed in needs children named
    // "Planet" and "Hangar".
    if (leader.IsAssigned()) {
        const core::HangarId hangar = leader.CurrentHangar();
        sign.Child("Planet")->Get<engine::ui::Picture>()->SetSource(PlanetPicture(hangar));
        sign.Child("Hangar")->Get<engine::ui::Text>()->SetText(economy::ToLocalizedName(hangar));
    }
}

std::string LevelText(const SuperWorkerView& leader)
{
    return leader.IsUnlocked()
               ? foundation::FormatText(foundation::Translate("Main/collection_card_level"), leader.Level())
               : foundation::Translate("Main/collection_locked");
}

void WorkerCollectionCard::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Portrait", portrait);
    parts.Bind("Level", level);
    parts.Bind("Bar", cards);
    parts.Bind("Workplace", workplace);
    parts.Bind("New", isNew);
    parts.Bind("Locked", isLocked);
}

void WorkerCollectionCard::OnCreate()
{
    // The button is expected on the card's own object, not among its parts.
    Owner().Get<engine::ui::Button>()->OnClick.Always([this] { OnCardSelected(*this); });
}

void WorkerCollectionCard::Setup(const SuperWorkerView& itsLeader)
{
    leader = &itsLeader;
    Owner().SetName(leader->Id());
    portrait->SetSource(ItemPicture(leader->Id()));
    UpdateCard();
}

bool WorkerCollectionCard::IsUnavailable() const
{
    const auto& reached = core::GameSession::Current()->Model().availableHangars;
    // Both conditions have to hold: one acquired leader is available even if his hangar is far
    // off, and reaching the hangar is enough without him.
    return !leader->IsAcquired() &&
           std::ranges::find(reached, leader->CurrentBalance().unlockAt) == reached.end();
}

void WorkerCollectionCard::UpdateCard()
{
    const bool isHere = leader->IsUnlocked();
    const bool isReady = leader->IsReady();
    // Ready goes before unlocked, because a leader can be both, and he can also be ready while
    // still locked. The latter gets the bright card, without the grey and the lock.
    engine::ui::ApplyStyle(Owner(), isReady ? "card cardReady" : isHere ? "card" : "card cardLocked");

    portrait->Area().SetGrey(!isHere && !isReady);
    portrait->Area().SetAlpha(isHere || isReady ? 1 : 0.7f);

    // A locked leader who is ready invites the player to unlock him, where LevelText would call
    // him locked.
    level->SetText(!isHere && isReady ? foundation::Translate("Main/crates_ready_unlock")
                                      : LevelText(*leader));
    level->SetColour(isReady ? engine::Colour::Hex(0x7FFF5D) : engine::Colour());
    ShowCards(*cards, *leader);
    // Once he is assigned the sign goes, even if he still counts as new.
    isNew->SetActive(isHere && leader->IsNew() && !leader->IsAssigned());
    isLocked->SetActive(!isHere && !isReady);
    ShowWorkplace(*workplace, *leader);
}

} // namespace ui
